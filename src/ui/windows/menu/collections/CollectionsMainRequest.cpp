/*
 * Fills the panel of gifts from the team and carries out what the player does with a gift. Init
 * wires the slider and the drop event, and UpdatePanel rebuilds the rows from the amounts in the
 * profile. The callbacks of a row lead to ChangeToken or TakeToken, which wait for the profile
 * first and then animate the row.
 */
#include "ui/windows/menu/collections/CollectionsMainRequest.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/collections/UserCollections.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/effects/TweenSliderFloat.h"
#include "ui/framework/controls/lists/FadeRowOut.h"
#include "ui/windows/teams/chat/ChatItemRequestBtn.h"

#include <cmath>

COMPONENT_FIELDS(CollectionsMainRequest, FIELD(_progressSlider), FIELD(_progressText), FIELD(_tokenTemplate),
                 FIELD(_descContanier), FIELD(_desc), FIELD(_btnRequestCollection));

void CollectionsMainRequest::Init() {
    _btnRequestCollection->Init(Game::Localize("request"),
                                Game::Settings->COMMUNITY_REQUEST_ITEM_COLLECTION());
    const int most = Game::Settings->COMMUNITY_REQUEST_MAX_ITEMS_COLLECTION();
    _progressSlider->SetupValues(0, static_cast<float>(most));
    _progressSlider->DisplayValue.Subscribe(this, [this, most](float value) {
        // The slider passes through fractions while it moves, so 2.3 of 5 reads "3/5". The upper
        // bound keeps the text at "5/5" if the player has more pieces than the slider can show.
        _progressText->Set(Format("{}/{}", std::min(static_cast<int>(std::ceil(value)), most), most));
    });
    Game::User->Items->OnDropFinishEvent.Add(this, [this](const ItemCount& landed) {
        // A hidden panel can skip the event, because OnEnabled rebuilds it when it is shown again.
        if (Owner()->Active() && landed.Item() && landed.Item()->Type == ItemType::VIRTUAL_COLLECTION)
            UpdatePanel(false);
    });
}

void CollectionsMainRequest::UpdatePanel(bool needStartFromZero) {
    std::vector<Item*> tokens;
    // Gives each unit a row of its own: an amount of 3 adds the same token three times. A negative
    // amount has to become 0 before the cast, or it would turn into a huge unsigned count.
    for (Item* token : Game::Static->Items->VirtualCollectionItems())
        tokens.insert(tokens.end(), static_cast<std::size_t>(std::max<std::int64_t>(0, token->UserAmount())),
                      token);
    _views.Fill(_tokenTemplate, tokens, [this](FreeTokenView* view, Item* token) {
        view->Init(token, {view, [view] { ChangeToken(view); }}, {this, [this, view] { TakeToken(view); }});
    });
    _descContanier->SetActive(tokens.empty());
    _desc->Set(
        Game::Localize(Game::User->Community->HasCommunity() ? "no_free_gifts" : "no_free_collections"));
    _btnRequestCollection->Refresh();
    UpdateSlider(needStartFromZero);
}

void CollectionsMainRequest::UpdateSlider(bool needStartFromZero) {
    if (needStartFromZero) _progressSlider->Set(0, true);
    _progressSlider->Set(static_cast<float>(Game::User->Collections->VirtualItemsCount()), false);
}

Promise<> CollectionsMainRequest::ChangeToken(Ref<FreeTokenView> view) {
    if (!RewardedAdvert::IsOffered(UserCollections::AD_POINT))
        co_return Utils::ShowFloatingText(view->ButtonChange->Owner()->Position(),
                                          Game::Localize("ad_not_loaded"));
    Item* other = co_await Game::User->Collections->AdVirtualItem(view->Token());
    // The row may be gone by the time the advert ends, so the reference is tested again after the
    // wait.
    if (view) co_await view->ChangeItemAnim(other);
}

Promise<> CollectionsMainRequest::TakeToken(Ref<FreeTokenView> view) {
    co_await Game::User->Collections->TakeVirtualItem(
        view->Token(), nullptr, view->TokenImage->Owner()->Position(), view->Owner()->Position());
    view->Spend();
    co_await FadeRowOut(view->Owner());
    // While pieces remain, only the slider moves and the other rows stay as they are. Taking the
    // last piece needs the full update, which brings up the text for an empty list.
    if (Game::User->Collections->VirtualItemsCount() > 0)
        UpdateSlider(false);
    else
        UpdatePanel(false);
}
