/*
 * Runs a season from its start to its end, and turns a track, from the game's tables or from the
 * saved pass, into steps with running totals. The operations send requests and leave points,
 * premium and taken rewards to Update, which reads them from records. Clear and Dispose reset this
 * state: a disposed pass has no time left, while a cleared one can be started again.
 */
#include "events/passes/UserPassBase.h"

#include "config/StaticData.h"
#include "core/Game.h"
#include "core/Screens.h"
#include "core/Utils.h"
#include "net/ServerWait.h"
#include "net/operations/PassOperations.h"
#include "net/records/ServerPasses.h"
#include "offers/bank/UserBank.h"
#include "offers/payments/MovesPayments.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "service/WhenConnected.h"
#include "service/local/LocalServiceProvider.h"

template <class T>
static T EntryOrNothing(const std::vector<T>& list, int index) {
    return index < std::ssize(list) ? list[static_cast<std::size_t>(index)] : T();
}

// The end time from the player's own record goes before that of the timetable, which may already
// belong to the next season.
std::int64_t UserPassBase::TimeLeft() const {
    return IsDisposed ? 0 : GameTime::Until(_initEndTime.value_or(EndTime));
}

bool UserPassBase::IsAvailable() const {
    return TimeLeft() > 0 && HaveLevel() && GameTime::Now() >= StartTime;
}

std::string UserPassBase::Title() const {
    return Game::Localize("pass_" + Type() + "_title");
}

std::string UserPassBase::Marked(const std::string& words) {
    return "<material=\"yellow_red\">" + words + "</material>";
}

std::string UserPassBase::Desc() const {
    return Game::Localize("pass_" + Type() + "_desc");
}

std::string UserPassBase::StartDesc() const {
    return Utils::Localize("pass_" + Type() + (IsAvailable() ? "_info_desc" : "_end_desc"), Title());
}

// --- The pass's steps ---

const StaticBattlePassData* UserPassBase::StaticTrack() const {
    return Game::Static && Game::Static->BattlePass ? Game::Static->BattlePass->GetByType(Type()) : nullptr;
}

// Must run in the constructor of the derived class, because Type and AfterThresholdsUpdated are
// virtual: in a constructor of this class, the overrides wouldn't be reached yet.
void UserPassBase::CheckStaticData() {
    _isTrackSaved = false;
    if (const StaticBattlePassData* track = StaticTrack()) return UpdateThresholdsData(*track);
    _thresholds.clear();
    LogError("pass static data not found (" + Type() + ")");
}

void UserPassBase::UpdateThresholdsData(const StaticBattlePassData& track) {
    _thresholds.clear();
    for (int index = 0; index < track.RewardsCount(); ++index) {
        const auto reward = [&](bool isPremium, const auto& items, const auto& icons) {
            return PassRewardItem{this, index, isPremium, EntryOrNothing(items, index),
                                  EntryOrNothing(icons, index)};
        };
        const int need = EntryOrNothing(track.Thresholds, index);
        // TotalNeed still gives the total up to the step before, as the new step isn't in the list
        // yet. Needs of 10, 15 and 20 give totals of 10, 25 and 45.
        _thresholds.push_back({this, index, need, TotalNeed() + need,
                               reward(false, track.RewardRegular, track.IconsRegular),
                               reward(true, track.RewardPremium, track.IconsPremium)});
    }
    // Comes last because the Café Pass's till builds on the finished TotalNeed.
    AfterThresholdsUpdated(track);
}

std::vector<ItemCount> UserPassBase::PremiumRewards() const {
    std::vector<ItemCount> rewards;
    for (const PassThreshold& step : _thresholds)
        rewards.insert(rewards.end(), step.Premium.Reward.begin(), step.Premium.Reward.end());
    return rewards;
}

const PassThreshold* UserPassBase::GetThresholdAt(int index) const {
    return index >= 0 && index < std::ssize(_thresholds) ? &_thresholds[static_cast<std::size_t>(index)]
                                                         : nullptr;
}

// A total that is reached exactly counts as finished: with totals of 10, 25 and 45, 10 points give
// the second step, and 45 give null.
const PassThreshold* UserPassBase::GetThresholdByProgress(int points) const {
    for (const PassThreshold& step : _thresholds)
        if (step.TotalNeed > points) return &step;
    return nullptr;
}

bool UserPassBase::CanTakeReward() const {
    return std::ranges::any_of(_thresholds, [](const PassThreshold& step) {
        return step.Regular.CanTake() || step.Premium.CanTake();
    });
}

int UserPassBase::GetThresholdNeed(int points) const {
    const PassThreshold* step = GetThresholdByProgress(points);
    return step ? step->Need : 0;
}

int UserPassBase::GetThresholdProgress(int points) const {
    const PassThreshold* step = GetThresholdByProgress(points);
    return step ? points - (step->TotalNeed - step->Need) : 0;
}

std::string UserPassBase::GetStage(int points) const {
    const PassThreshold* step = GetThresholdByProgress(points);
    return step ? std::to_string(step->Index) : "";
}

// --- Operations ---

Promise<> UserPassBase::StartEvent() {
    if (IsInited()) co_return;
    _isTrackSaved = false;
    const SavedTogether passAndFirstGift;
    co_await SendAndApply(PassStartOperation(ScheduleId, Type()));
    if (IsPremiumActive && !_thresholds.empty()) co_await TakeReward(_thresholds.front().Premium);
}

// The item is passed by value, because the step that it comes from may be destroyed during the
// request, when Update rebuilds the list.
Promise<std::vector<ItemCount>> UserPassBase::TakeReward(PassRewardItem item) {
    const auto answer =
        co_await SendAndApply(PassRewardOperation(Type(), item.Index, item.IsPremium, item.Reward));
    co_return answer->GetDrop();
}

Promise<> UserPassBase::EndEvent() {
    if (TimeLeft() < 1 && !IsTotalCompleted()) {
        try {
            // Otherwise, a wrong clock could end a season that still runs.
            co_await ServerWait::For(AskForTime());
        } catch (const Rejection&) {
            co_return; // the game reloads
        } catch (...) {
            co_return void(Screens::ShowNoConnection());
        }
        if (TimeLeft() > 0) co_return;
    }
    // Both must be read before Dispose, which clears IsPremiumActive and makes TimeLeft 0.
    const bool isPremium = IsPremiumActive, isEndTime = TimeLeft() < 1;
    const auto answer = co_await SendAndApply(PassEndOperation(Id, Type()));
    Dispose();
    Closed.Raise();
    co_await OnEventEnded({answer->Reward, answer->Cash, isPremium, isEndTime});
}

Promise<> UserPassBase::Buy(const UserBankItem* position, int moves) {
    return Game::User->Bank->Buy(position, Make<CafePassMetaPayment>(Type(), position, moves));
}

// --- Records ---

void UserPassBase::UpdateSchedule(const ServerScheduleItem& schedule) {
    UserEventScheduled::UpdateSchedule(schedule);
    if (schedule.BankPositionLevel)
        SheduleBankPositionLevel = UserBank::Position(*schedule.BankPositionLevel);
}

void UserPassBase::Update(const ServerEventData& eventRecord) {
    const auto& record = static_cast<const ServerPassData&>(eventRecord);
    // If the player ends season 7 when the timetable already has season 8, the record's Id differs
    // from ScheduleId, and Clear leaves the object usable for season 8. A record without an Id is
    // taken to mean the scheduled season.
    if (record.Ended()) return record.Id.value_or(ScheduleId) == ScheduleId ? Dispose() : Clear();

    // Only the first saved track is read, until Clear or StartEvent resets the flag. Later records
    // leave the list alone, and with it the pointers that GetThresholdAt has given out.
    if (record.SavedThresholdsData && !std::exchange(_isTrackSaved, true))
        UpdateThresholdsData(*record.SavedThresholdsData);
    if (record.Id > 0) Id = *record.Id;
    if (record.EndTime) _initEndTime = record.EndTime;
    // Unlike TotalProgress, this doesn't keep its value: a record without TotalCount makes the
    // pass count as not started.
    _isInited = record.TotalCount.has_value();
    TotalProgress = record.TotalCount.value_or(TotalProgress);
    // The two lists are replaced together, even if the record has only one.
    if (record.CollectedRewardsRegular || record.CollectedRewardsPremium) {
        _takenRegular = record.CollectedRewardsRegular;
        _takenPremium = record.CollectedRewardsPremium;
    }
    IsPremiumActive = record.IsPremium.value_or(IsPremiumActive);
    Updated.Raise();
}

void UserPassBase::Clear() {
    if (_isTrackSaved) CheckStaticData();
    IsDisposed = _isInited = IsPremiumActive = false;
    TotalProgress = 0;
    _takenRegular = _takenPremium = {};
    _initEndTime.reset();
}

void UserPassBase::Dispose() {
    Clear();
    // Clear sets this to false, so it must come after that call.
    IsDisposed = true;
}
