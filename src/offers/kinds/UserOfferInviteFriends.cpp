/*
 * Shares the player's invitation link and pays out the rewards for friends who came by it. Update
 * copies the server's record into the fields. ShowMainWindow starts PayAndShow, which pays for new
 * friends one after another, then gives the reward for reaching Need, and opens the offer's window
 * last. The steps run in sequence, each waiting for the one before, and they share Progress, Need
 * and Reward with Update.
 */
#include "offers/kinds/UserOfferInviteFriends.h"

#include "config/Settings.h"
#include "core/GameLocalization.h"
#include "core/Screens.h"
#include "core/UtilsText.h"
#include "engine/time/DelayedCall.h"
#include "net/ServerLogs.h"
#include "net/operations/OfferOperations.h"
#include "net/records/ServerOffers.h"
#include "net/records/TakeIfPresent.h"
#include "offers/UserOfferType.h"
#include "platform/MobileShare.h"
#include "platform/PlatformMobile.h"
#include "profile/RewardScreens.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"

static const bool KNOWN[] = {UserOfferType::Know<UserOfferInviteFriends>(UserOfferInviteFriends::TYPE),
                             UserOfferType::Know<UserOfferInviteFriends3>(UserOfferInviteFriends3::TYPE)};

Promise<> UserOfferInviteFriends::InviteByLink(InviteLocations location) {
    const std::string place = std::to_string(static_cast<int>(location));
    const std::string link =
        UtilsText::GetURL(Game::Settings->ONE_LINK_LANDING, {{"af_sub1", "invite"},
                                                             {"af_sub2", Game::User->Uid()},
                                                             {"af_sub3", place},
                                                             {"lang", GameLocalization::Locale}});
    LogMessage(link);
    const auto shared = Game::Mobile->Share->ShareText(Game::Localize("invite_friend_mobile_title"), link);
    Screens::ShowSpinner();
    // The spinner goes away when sharing ends or when LongestWait has passed, whichever comes
    // first. This only limits the spinner: the promise returned below still follows the sharing
    // itself.
    Race({shared.WithoutValue(), DelayedCall::UnscaledWait(MobileShare::LongestWait, nullptr)}).Finally([] {
        Screens::HideSpinner();
    });
    return shared
        .Then(Game::User.Get().Get(),
              [place](ShareResult result) {
                  if (result == ShareResult::Shared) ServerLogs::InviteSuccessFromLocation(place);
              })
        .EitherWay();
}

void UserOfferInviteFriends::Update(const Json& json) {
    UserOffer::Update(json);
    const auto record = ReadOffer<ServerOfferInviteFriends>(json);
    TakeIfPresent(Reward, record.Reward);
    TakeIfPresent(FriendReward, record.FriendReward);
    TakeIfPresent(Need, record.Need);
    TakeIfPresent(PrevNeed, record.PNeed);
    TakeIfPresent(Progress, record.Progress);
    TakeIfPresent(NeedHideNoAdsIcon, record.HideNoAds);
    // Replaced on each update, unlike the fields above, which is why TryGetFriendsReward walks
    // through a copy.
    NewFriendsUids = record.NewFriendsUids;
}

void UserOfferInviteFriends::ShowMainWindow(const LogParams& addLogParams) {
    // The exchange sets the flag and returns its old value, so a second call during a running
    // payout does nothing. Finally clears the flag when PayAndShow ends.
    if (std::exchange(_alreadyOpen, true)) return;
    PayAndShow(addLogParams).Finally(this, [this] { _alreadyOpen = false; });
}

// Takes the parameters by value, because the coroutine still needs them after its first
// suspension, when the caller's object may be gone.
Promise<> UserOfferInviteFriends::PayAndShow(LogParams addLogParams) {
    co_await TryGetFriendsReward();
    co_await TryGetThresholdReward();
    if (NeedShowIcon()) co_await ShowWindow(this, addLogParams);
}

Promise<> UserOfferInviteFriends::TryGetFriendsReward() {
    const std::vector<std::string> friends = NewFriendsUids;
    // Progress is the index of the first friend not yet paid for. With Progress 1, Need 3 and five
    // friends, the loop pays for the friends at 1 and 2 and stops at Need.
    for (int next = std::max(Progress, 0); next < Need && next < std::ssize(friends); ++next) {
        co_await SendAndApply(FriendInviteGetPrizeOperation(Id, friends[next]));
        co_await ShowRewardWindow(FriendReward, "invite_friends_friend_reward_title");
    }
}

Promise<> UserOfferInviteFriends::TryGetThresholdReward() {
    if (!CanGetThresholdReward()) co_return;
    // Copied before the operation is sent, because Reward is empty once it has been taken and the
    // window still has to show the items.
    const std::vector<ItemCount> reward = Reward;
    co_await SendAndApply(FriendInviteGetPrizeOperation(Id, ""));
    // The window is started but not awaited yet, so the icons are updated and
    // OnThresholdRewardTaken runs without waiting for it to end. Only the last line waits for it.
    Promise<> shown = ShowRewardWindow(reward, "invite_friends_reward_title");
    RewardScreens::UpdateIcons();
    OnThresholdRewardTaken();
    co_await std::move(shown);
}

Promise<> UserOfferInviteFriends::ShowRewardWindow(const std::vector<ItemCount>& reward,
                                                   std::string_view titleKey) {
    return RewardScreens::ShowChest({.Items = reward, .OfferData = this, .Title = Game::Localize(titleKey)});
}

void UserOfferInviteFriends3::OnThresholdRewardTaken() {
    SendAndApply(ActionCloseOperation(Id, TYPE));
}
