/*
 * Decides in OnLevelEnd what the Café Pass does after a level. A pass that hasn't started does so
 * with a tutorial or an invitation; a running one opens its main window, or else the offer of the
 * golden rewards. The user's settings note what has been shown, so that these windows don't return
 * after every level. When the pass ends, OnEventEnded shows the till's content first, and then the
 * other rewards.
 */
#include "events/passes/UserPassCafe.h"

#include "config/events/StaticBattlePass.h"
#include "config/items/Item.h"
#include "core/Game.h"
#include "engine/time/DelayedCall.h"
#include "events/EventScreens.h"
#include "foundation/GameTime.h"
#include "net/IServiceProvider.h"
#include "net/records/BaseApiResponse.h"
#include "offers/bank/UserBank.h"
#include "offers/payments/MovesPayments.h"
#include "profile/HiddenRewards.h"
#include "profile/RewardScreens.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"

static constexpr float LongestWaitForIcon = 2;

void UserPassCafe::OnAdd() {
    _addPromise.ResolveOnce();
}

void UserPassCafe::OnIconClick(const LogParams& addLogParams) {
    if (IsActive())
        ShowMainWindow(addLogParams);
    else if (IsInited())
        EndEvent();
}

// As soon as the pass's own steps are finished, the bar shows the till. If the pass needs 45
// points and the till's first step 20, 45 points show 0 of 20.
int UserPassCafe::GetThresholdNeed(int points) const {
    return points >= TotalNeed() ? Cashbox.GetNeedByTotal(points) : UserPassBase::GetThresholdNeed(points);
}

int UserPassCafe::GetThresholdProgress(int points) const {
    return points >= TotalNeed() ? Cashbox.GetProgressByTotal(points)
                                 : UserPassBase::GetThresholdProgress(points);
}

bool UserPassCafe::LacksPremium() const {
    return !IsPremiumActive && !Game::User->Bank->IsOnItsWay(CafePassMetaPayment::Code);
}

Promise<> UserPassCafe::GetPremium() {
    const PassThreshold* first = GetThresholdAt(0);
    // Without this check, a first reward that StartEvent has already taken would be requested
    // again.
    if (first && !first->Premium.IsTaked()) co_await TakeReward(first->Premium);
}

// --- After a level ---

Promise<> UserPassCafe::OnLevelEnd() {
    if (!IsAvailable()) co_return;
    if (!IsInited())
        co_await (IsTutorNeed() ? StartWithTutor() : StartWithInvitation()).EitherWay();
    else if (!TryOpenMainWindow())
        TryOpenBuyWindow();
}

bool UserPassCafe::IsInvitationMissed() const {
    return IsAvailable() && !IsInited() &&
           Game::ServiceProvider->Data()->GetLevelData().TimeStarted >= StartTime;
}

Promise<> UserPassCafe::StartWithTutor() {
    // Must be pending before the start, so that an icon that appears early resolves this promise
    // and not the one before it.
    _addPromise = Promise<>::Pending();
    co_await StartEvent();
    RewardScreens::UpdateIcons();
    // If the icon doesn't appear in this time, the game goes on without the tutorial.
    co_await Race({_addPromise, DelayedCall::UnscaledWait(LongestWaitForIcon, nullptr)});
    if (_addPromise.IsResolved()) co_await RunTutor();
}

Promise<> UserPassCafe::StartWithInvitation() {
    co_await EventScreens::ShowEnter(this);
    if (!IsAvailable()) co_return; // the season has ended while the invitation was open
    co_await StartEvent();
    OnIconClick({});
}

bool UserPassCafe::TryOpenMainWindow() {
    UserSettings& settings = *Game::User->Settings;
    // The noted ScheduleId limits this to once a season, so a reward that stays untaken doesn't
    // open the window again.
    if (!CanTakeReward() || settings.PassCafeShowed == ScheduleId) return false;
    OnIconClick({});
    settings.PassCafeShowed = ScheduleId;
    return true;
}

void UserPassCafe::TryOpenBuyWindow() {
    UserSettings& settings = *Game::User->Settings;
    // With -1 there is no wait, because the time passed is never negative. With an interval of
    // 3600, the window opens from 3601 on.
    const std::int64_t interval = StaticTrack() ? StaticTrack()->OpenWindowInterval : -1;
    // A wrong clock may have noted a time far in the future. With std::abs, the window doesn't wait for that
    // time.
    const std::int64_t passed = std::abs(GameTime::Now() - settings.PassCafeShowBuyTime.Get());
    if (!LacksPremium() || passed <= interval) return;
    settings.PassCafeShowBuyTime = GameTime::Now();
    ShowWindow(this);
    ShowBuyWindow(this);
}

// --- The end of the pass ---

Promise<> UserPassCafe::OnEventEnded(Ending ending) {
    std::erase_if(ending.Reward, [](const ItemCount& entry) {
        return entry.Item() && entry.Item()->IsProfileItem() && entry.Item()->IsTimeItem();
    });
    if (!ending.Cash.empty()) {
        // Lives until the end of this block, so it lasts while the till's content is shown, and is
        // gone before the other rewards are.
        const HiddenRewards stillToCome = HiddenRewards::Of(ending.Reward);
        co_await RewardScreens::ShowCashbox(ending.Cash, Game::Localize("complete_congrats"));
    }
    if (!ending.Reward.empty()) co_await RewardScreens::ShowYouGot(ending.Reward, OtherWindows::Close);
    if (ending.IsPremium && ending.IsEndTime) co_await EventScreens::ShowInfo(this);
}
