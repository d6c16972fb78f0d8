/*
 * Runs a button for asking the team for an item, which is drawn either as a plain button or as one
 * with a countdown. SecondsToWait decides between the two, and Refresh applies its answer and
 * starts the timer that calls Refresh again. A click runs OnSendRequestClick, which checks the
 * team, the amount and the wait in this order before it sends. Init must come first, since it sets
 * _isLive, by which the other methods tell lives from collection pieces.
 */
#include "ui/windows/teams/chat/ChatItemRequestBtn.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Screens.h"
#include "core/TextFormatting.h"
#include "core/Utils.h"
#include "engine/ui/Image.h"
#include "profile/GameChecks.h"
#include "profile/UserData.h"
#include "social/chat/UserChat.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/ButtonTextIconTimer.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/menu/MenuSlider.h"

COMPONENT_FIELDS(ChatItemRequestBtn, FIELD(btnMain), FIELD(btnWithTimer), FIELD(alarm).Optional(),
                 FIELD(itemIcons));

namespace {
bool IsAllowedByAmount(bool forLives) {
    return forLives ? Game::Checks->RequestItemsLivesAllowedByAmount()
                    : Game::Checks->RequestItemsCollectionsAllowedByAmount();
}

/// Seconds until the player may ask the team again. While a request is being sent, this is the whole pause
/// after a request.
std::int64_t SecondsToWait(bool forLives) {
    const UserCommunity* membership = Game::User->Community;
    // Without a team there is nothing to wait for. This keeps the plain button visible, whose
    // click leads to the teams' tab.
    if (!membership->HasCommunity()) return 0;
    if (forLives ? membership->Chat->LiveRequestInProcess : membership->Chat->CollectionsRequestInProcess)
        return forLives ? Game::Settings->COMMUNITY_REQUEST_ITEM_LIVE_TIMER()
                        : Game::Settings->COMMUNITY_REQUEST_ITEM_COLLECTION_TIMER();
    return forLives ? membership->TimeUntilNextRequestLives() : membership->TimeUntilNextRequestColl();
}

void GoToTheTeams() {
    Game::HUD->Content->MenuPanel->SelectTab(MenuSlider::TAB_COMMUNITY);
}
} // namespace

bool ChatItemRequestBtn::IsReady(bool forLives) {
    // Less than one second means no wait, the same limit by which Refresh chooses the button.
    return SecondsToWait(forLives) < 1 && IsAllowedByAmount(forLives);
}

void ChatItemRequestBtn::Init(const std::string& text, const ItemCount* itemCount) {
    if (!itemCount) return Owner()->SetActive(false);
    // The item is copied, so the caller's pointer isn't needed after Init.
    _itemCount = *itemCount;
    _isLive = itemCount->Item() == Game::Static->Items->Live();
    for (Image* icon : itemIcons)
        if (_isLive)
            IconPlacer::LoadItemImage(icon, itemCount->Item());
        else
            icon->SetPicture(Picture::Load("icons/virtual_col")); // one picture for all collection pieces
    btnMain->SetText(text);
    btnMain->SetOnClick(this, [this] { OnSendRequestClick(); });
    btnWithTimer->SetText(text);
    btnWithTimer->SetOnClick(this, [this] { OnSendRequestClick(); });
    Refresh();
}

void ChatItemRequestBtn::Refresh() {
    const std::int64_t wait = SecondsToWait(_isLive);
    btnMain->Owner()->SetActive(wait < 1);
    // The lock applies only to members of a team. A player without one must be able to click to
    // reach the teams' tab.
    btnMain->SetLock(UserCommunity::OwnTeam() && !IsAllowedByAmount(_isLive), true);
    // Whole seconds make the two conditions exact opposites: 0 shows the plain button, 1 the
    // countdown.
    btnWithTimer->Owner()->SetActive(wait > 0);
    if (alarm) alarm->SetActive(IsReady(_isLive));
    if (wait > 0) btnWithTimer->SetupTimer(wait, this, [this] { Refresh(); });
}

Promise<> ChatItemRequestBtn::OnSendRequestClick() {
    if (!UserCommunity::OwnTeam()) co_return GoToTheTeams();
    // The place is read before the wait for the server, as the button may have moved or gone when
    // the answer comes.
    const Vector3 place = Owner()->Position();
    if (!IsAllowedByAmount(_isLive)) {
        if (_isLive) Utils::ShowFloatingText(place, Game::Localize("chat_request_item_max_lives"));
        co_return;
    }
    // The button with the countdown has the same click handler, so a click during the pause ends
    // here with the remaining time.
    if (const std::int64_t wait = SecondsToWait(_isLive); wait > 0) {
        Utils::ShowFloatingText(place, Utils::Localize("chat_request_item_timer",
                                                       TextFormatting::GetCharNumericTime(wait, true, 2)));
        co_return Refresh();
    }

    const Ref<Counted> screen = Screens::InFront();
    const Promise<> sending =
        Game::User->Community->Chat->SendItemRequest(_itemCount.ItemId, _itemCount.Count);
    // This second look at the state comes while the request is under way, so the countdown starts
    // without waiting for the server.
    Refresh();
    // EitherWay goes on after a failure, too, so the button is refreshed in both cases.
    co_await sending.EitherWay();
    if (!Exists()) co_return;
    Refresh();
    // If the player has moved to another screen meanwhile, neither the failure text nor the change
    // of tab may disturb it.
    if (!Screens::IsStillIn(screen)) co_return;
    if (sending.IsRejected())
        Utils::ShowFloatingText(place, Game::Localize("team_request_failed"));
    else if (!_isLive && Game::HUD->Content->MenuPanel->CurrentIndex() == MenuSlider::TAB_COLLECTIONS)
        GoToTheTeams();
}
