/*
 * Doubles the rewards of an open window when the player watches an advert. InitAdReward stores
 * what can be doubled in _adReward, and CheckAdButton and OnAdBtnClick treat an empty _adReward as
 * nothing to offer. A click hides the buttons, waits for the advert, raises the shown counts and
 * then brings the buttons back.
 */
#include "config/collections/StaticCardCollectionItem.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "platform/adverts/RewardedAdvert.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/ItemCountViewWithTape.h"
#include "ui/windows/reward/RewardAbstractWindow.h"
#include "ui/windows/reward/RewardCards.h"
#include "ui/windows/reward/RewardList.h"

namespace {
constexpr float RaiseDelay = 0.25f, RaiseTime = 1, RaiseRest = 0.25f;
}

void RewardAbstractWindow::InitAdReward(const Rewards& rewards, UserAdType adType) {
    if (adType == UserAdType::NONE) return;
    _adReward = rewards;
    // Avatars and frames without a time limit aren't doubled, because a player can only have one of each.
    std::erase_if(_adReward, [](const ItemCount& entry) {
        return entry.Item() && entry.Item()->IsProfileItem() && !entry.Item()->IsTimeItem();
    });
    _advertPoint = static_cast<int>(adType);
    btnDouble->SetText(Game::Localize("double"));
    btnDouble->SetOnClick(this, [this] { OnAdBtnClick(); });
}

bool RewardAbstractWindow::IsAdvertReady() const {
    return RewardedAdvert::IsOffered(_advertPoint);
}

void RewardAbstractWindow::CheckAdButton() {
    if (!_adReward.empty() && !buttonsContainer->ActiveSelf()) Invite();
}

bool RewardAbstractWindow::MayStartAdvert() const {
    // A click during a running advert or while the window closes is dropped silently. Only an
    // advert that isn't ready gets a message.
    if (_adInProcess || IsClosing()) return false;
    if (!IsAdvertReady()) Utils::ShowFloatingText(btnDouble.Get(), Game::Localize("ad_not_loaded"));
    return IsAdvertReady();
}

Promise<bool> RewardAbstractWindow::WatchAdvert(Rewards rewards) {
    CanClose = false;
    buttonsContainer->SetActive(false);
    _adInProcess = true;
    const Promise<WatchedAdvert> watched = RewardedAdvert::Watch(_advertPoint, rewards);
    const auto onWatched = [this, rewards](const WatchedAdvert& advert) {
        _adInProcess = false;
        if (!Exists() || IsClosing()) return false;
        HoldBack(RewardList::ItemsOf(rewards));
        HoldBack(advert.AddedCards);
        AddCards(RewardList::Of(advert.AddedCards).cards);
        return true;
    };
    // The assignment is also the result: a failed advert clears the flag and gives false, so
    // OnAdBtnClick skips the animation but still lets the window close.
    return watched.Then(this, onWatched, [this](const Failure&) { return _adInProcess = false; });
}

Promise<> RewardAbstractWindow::OnAdBtnClick() {
    if (_adReward.empty() || !MayStartAdvert()) co_return;
    _appearing.Complete();
    // Emptied before the first co_await, so a later click finds nothing to double, even if the
    // advert failed.
    const Rewards extra = std::exchange(_adReward, {});
    if (co_await WatchAdvert(extra)) co_await AdRewardAnimation(extra);
    if (!Exists()) co_return;
    CanClose = true;
    Invite();
}

Promise<> RewardAbstractWindow::AdRewardAnimation(Rewards extra) {
    const LockHold lock = Locker::Hold("REWARD_DOUBLE");
    // Must come before the loop, which changes the counts that the raises are shared out by.
    const std::vector<int> raises = RewardList::Raises(ShownRewards(), extra);
    for (std::size_t i = 0; i < _allRewards.size(); ++i) {
        auto& [reward, view] = _allRewards[i];
        const int before = reward.Count;
        // Raises leaves cards out, so the box takes its count from the card list, which
        // WatchAdvert has already extended.
        reward.Count = reward.Item()->IsCardCollectionBox() ? cards->Count() : before + raises[i];
        view->SetCountAnimation(before, reward.Count, RaiseTime).Delay(RaiseDelay);
    }
    // 0.25 + 1 + 0.25 = 1.5 seconds. The lock is held until this wait is over.
    co_await Pause(RaiseDelay + RaiseTime + RaiseRest);
}
