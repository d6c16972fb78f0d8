/*
 * Shows how far the player is towards the next invitation reward, along with the reward for a
 * single friend. Of opens the window and Init fills the fixed texts, then sets up two repeating
 * jobs. One feeds fresh counts to ShowProgress, and the other calls GoOn each second to see
 * whether the window has to make way for a reward or the end of the offer.
 */
#include "ui/windows/offers/OfferInviteFriendsWindow.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "offers/kinds/UserOfferInviteFriends.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/windows/HintFactory.h"
#include "ui/framework/windows/OpenWindowUpdates.h"
#include "ui/framework/windows/TextItemCountsHint.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/offers/OfferRewardView.h"

#include <cmath>

COMPONENT_FIELDS(OfferInviteFriendsWindow, FIELD(_desc), FIELD(_countCaption), FIELD(_rewardCaption),
                 FIELD(_progressText), FIELD(_friendReward), FIELD(_reward), FIELD(_progress),
                 FIELD(_btnInvite), FIELD(_btnPresent));

// The initializer of this constant registers the handler through which the offer opens its window.
// The handler returns a promise tied to the window's closing, so the asker can wait for it.
static const bool KNOWN =
    UserOfferInviteFriends::ShowWindow.Answer([](UserOfferInviteFriends* offer, const Json::Map& logParams) {
        return AbstractWindow::WhenClosed(OfferInviteFriendsWindow::Of(offer, logParams));
    });

OfferInviteFriendsWindow* OfferInviteFriendsWindow::Of(UserOfferInviteFriends* offer,
                                                       const Json::Map& addLogParams) {
    return Game::Windows->ScreenChange<OfferInviteFriendsWindow>(
        OtherWindows::Minimize, [&](auto* window) { window->Init(offer); }, addLogParams);
}

void OfferInviteFriendsWindow::Init(UserOfferInviteFriends* offer) {
    SetOffer(offer);
    _desc->Set(offer->Desc());
    _countCaption->Set(Utils::Localize("with_colon", Game::Localize("invite_friends_count")));
    _rewardCaption->Set(Utils::Localize("with_colon", Game::Localize("invite_friends_reward")));
    _friendReward->Owner()->SetActive(!offer->FriendReward.empty());
    if (!offer->FriendReward.empty()) _friendReward->SetItemCount(offer->FriendReward.front());
    _btnInvite->SetOnClick([] { UserOfferInviteFriends::InviteByLink(InviteLocations::INVITE_OFFER); });
    ShowReward(*offer);
    OpenWindowUpdates::Follow(
        this,
        [offer] {
            // Counts only from the previous goal. With Progress 7, PrevNeed 5 and Need 10 the pair
            // is (2, 5). The lower bound of 1 keeps the division in ShowProgress valid when both
            // goals are equal.
            return std::pair(offer->Progress - offer->PrevNeed, std::max(offer->Need - offer->PrevNeed, 1));
        },
        [this](const auto& friends) { ShowProgress(friends.first, friends.second); });
    OpenWindowUpdates::EverySecond(this, [this, offer] { GoOn(offer); });
}

// Leaves the window alone while the offer wants its icon and has no reward waiting. Otherwise the
// window closes first, and only an offer that still wants its icon is shown again.
void OfferInviteFriendsWindow::GoOn(UserOfferInviteFriends* offer) {
    if (offer->NeedShowIcon() && !offer->HasReward()) return;
    Close();
    // Gives the rewards that the player can take, and opens this window again if the offer goes on.
    if (offer->NeedShowIcon()) offer->ShowMainWindow({});
}

void OfferInviteFriendsWindow::ShowReward(const UserOfferInviteFriends& offer) {
    _reward->Show(offer.Reward);
    // The click handler keeps its own copy of the rewards. Several rewards, or none, go to the
    // list hint. A single reward gets a text hint only if it is the no-ads item; for another
    // single item the click shows nothing.
    _btnPresent->SetOnClick(this, [this, reward = offer.Reward] {
        if (reward.size() != 1)
            HintFactory::Create<TextItemCountsHint>()->Show(_btnPresent->Owner(), reward);
        else if (reward.front().Item() && reward.front().Item()->IsNoAds())
            HintFactory::Create<TextHint>()->Show(_btnPresent->Owner(), Game::Localize("offer_title_noads"));
    });
}

// Needs a positive `need`, which the caller ensures. The count is clamped, so 7 friends of 5 end
// as a full bar with "5/5". The tween passes fractions to the bar, while the text is rounded to
// whole friends.
void OfferInviteFriendsWindow::ShowProgress(int count, int need) {
    const auto show = [this, need](float value) {
        _progress->SetValue(value / static_cast<float>(need));
        _progressText->Set(Format("{}/{}", std::lrint(value), need));
    };
    show(0);
    Tween::Value(this, 0.f, static_cast<float>(std::clamp(count, 0, need)), 1, show);
}
