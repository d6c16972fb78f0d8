/*
 * Keeps the player's round of a contest, and derives from it what the icon, texts and windows
 * show. StartEvent clears the previous round and joins, Update merges each record into the state,
 * and EndEvent reports the end and hands out the prize. `ScheduleId` is the run in the timetable
 * and `SavedEventId` the joined one; when they differ, a round with time or a prize left is still
 * kept, and otherwise Update disposes of it. Records may be partial, so a missing value keeps the
 * old one.
 */
#include "events/hunger/UserHungerBase.h"

#include "core/Utils.h"
#include "events/EventRewards.h"
#include "events/EventScreens.h"
#include "events/GlobalData.h"
#include "events/GlobalUsers.h"
#include "net/operations/EventOperations.h"
#include "net/records/ServerHunger.h"
#include "profile/HiddenRewards.h"
#include "profile/RewardScreens.h"
#include "profile/SendAndApply.h"

// --- The player's state in the contest ---

bool UserHungerBase::IsActive() const {
    return HaveLevel() && TimeLeft() > 0 && GameTime::Now() >= StartTime;
}

bool UserHungerBase::HaveLevelSaved() const {
    return Game::User && Game::User->Level() >= SavedNeedLevel;
}

bool UserHungerBase::CanPlay() const {
    return IsInited() && !IsLose && CurrentScore < NeedScore && !IsDisposed && TimeEndRoundLeft() > 0;
}

std::int64_t UserHungerBase::TimeEndRoundLeft() const {
    return GameTime::Until(EndRoundTime);
}

// A running round takes precedence over the event. If the round ends at 500 and the event at 900,
// this gives 100 at time 400, but 300 at time 600.
std::int64_t UserHungerBase::TimeLeft() const {
    return GameTime::Until(TimeEndRoundLeft() > 0 ? EndRoundTime : EndTime);
}

std::string UserHungerBase::TimeLeftString() const {
    const bool isInRound = IsAvailable() && !IsDisposed && TimeEndRoundLeft() > 0;
    // The score includes a lost level, so a player who wins one level and loses the second also
    // reaches a `NeedScore` of 2. That is why `IsLose` still picks the text below.
    const bool hasDoneAll = IsInited() && !IsEnded() && CurrentScore >= NeedScore;
    if (hasDoneAll) return Game::Localize(IsLose ? "completed" : "achieved");
    const bool counts = isInRound || IsLose || NeedNewInit();
    return counts ? CountdownText(TimeLeft()) : Game::Localize("completed");
}

std::string UserHungerBase::DescFail() const {
    // Returning makes sense only if the event outlasts the wait. With a pause of 3600 seconds,
    // 5000 seconds left allow it, and exactly 3600 don't.
    const bool mayReturn = GameTime::Until(EndTime) > _pause;
    return Game::Localize("hunger_" + Type() + (mayReturn ? "_window_fail_desc" : "_window_over_desc"),
                          {CountdownText(_pause)});
}

std::string UserHungerBase::StartDesc() const {
    constexpr std::int64_t hour = 60 * 60;
    const std::int64_t time = _roundTime > 0 ? _roundTime : GameTime::Until(EndTime);
    // Hours are rounded down: 5400 seconds are shown as 1 hour, while 1800 seconds are shown as a
    // countdown.
    return Game::Localize(
        "event_start_desc_" + Type(),
        {time < hour ? CountdownText(time) : Utils::Localize("h", std::to_string(time / hour))});
}

UserHungerBase::Players UserHungerBase::Others() const {
    Players others;
    for (const auto& [uid, user] : EventUsers)
        if (uid != CurrentUid()) others.push_back(user);
    return others;
}

UserHungerBase::Players UserHungerBase::GetWinners(int count) const {
    Players winners = Others();
    // One is subtracted for the current player. With a `PlayersCount` of 4 and ten others listed,
    // the first three stay. The clamp turns the -1 of an empty room into 0, and never lets the
    // list grow with null entries.
    winners.resize(std::clamp(std::min(count, PlayersCount - 1), 0, static_cast<int>(winners.size())));
    return winners;
}

void UserHungerBase::UpdateLastSeenValues() {
    LastSeenScore = CurrentScore;
    LastSeenPlayersCount = PlayersCount;
}

// --- Joining and leaving ---

Promise<> UserHungerBase::StartEvent() {
    // Must precede the request, so that the answer's record fills a clean state instead of being
    // wiped.
    ClearData();
    const auto answer = co_await SendAndApply(HungerStartOperation(ScheduleId, Type()));
    if (const std::vector<ItemCount> gift = answer->GetDrop(); !gift.empty()) {
        SetStartReward({});
        co_await RewardScreens::ShowYouGot(gift, OtherWindows::Minimize);
    }
    Updated.Raise();
    // Not awaited: StartEvent resolves while the window is still open.
    if (IsInited() && !EventUsers.Empty()) ShowMainWindow(true, false);
}

Promise<std::vector<ItemCount>> UserHungerBase::EndEvent(bool showReward) {
    if (!IsDecided()) { // the time is up, or the device's clock is wrong
        // Remembered across the wait: Dispose sets `EndRoundTime` to 0, so a changed value shows
        // that the round was ended meanwhile, and the end isn't sent twice.
        const std::int64_t timeEnd = EndRoundTime;
        co_await EventRewards::PrepareEnd(timeEnd);
        if (EndRoundTime != timeEnd) co_return std::vector<ItemCount>(); // another call has ended the round
    }
    // Taken before the request, because records that arrive meanwhile can change the room's
    // numbers.
    const Players winners = GetWinners();
    const auto answer = co_await SendAndApply(HungerEndOperation(SavedEventId, Type()));
    const std::vector<ItemCount> share = answer->GetDrop();
    Dispose();
    Updated.Raise();
    if (!showReward || share.empty()) co_return share;

    HiddenRewards held = HiddenRewards::Of(share);
    co_await Streams::NextFrame(2); // the contest's window is still closing
    held.Release();
    // The window gets just the first item of the share, which exists because an empty share has
    // returned above. The caller gets the whole list.
    co_await ShowReward(share.front(), winners);
    co_return share;
}

void UserHungerBase::ClearData() {
    IsDisposed = IsLose = IsClosed = false;
    SetEndFlag(false);
    SavedEventId = RoomId = 0;
    EndRoundTime = 0;
    // -1 means that nothing was seen yet; UpdateNumbers relies on it.
    LastSeenScore = LastSeenPlayersCount = -1;
    EventUsers.Clear();
}

// Acts only on the first call. `IsLose` and the score stay, since the icon and texts still read
// them, and so does `LastSeenPlayersCount`.
void UserHungerBase::Dispose() {
    if (std::exchange(IsDisposed, true)) return;
    RoomId = 0;
    EndRoundTime = 0;
    LastSeenScore = -1;
}

// --- The contest's record ---

void UserHungerBase::UpdateSchedule(const ServerScheduleItem& schedule) {
    UserEventScheduled::UpdateSchedule(schedule);
    EventId = schedule.Id;
    const auto& run = static_cast<const ServerHungerScheduleItem&>(schedule);
    _scheduleReward = run.Reward;
    _roundTime = run.Settings ? run.Settings->RoundTime.value_or(0) : 0;
}

// The order matters: IsLeftBehind reads the score, the round's end and `SavedEventId`, so it may
// be asked only after all of them have been taken from the record.
void UserHungerBase::Update(const ServerEventData& record) {
    const auto& fire = static_cast<const ServerFireEventData&>(record);
    UpdateUsers(fire);
    if (fire.Room && fire.Room->ScheduleId) {
        RoomId = *fire.Room->ScheduleId;
        if (RoomId > 0)
            IsDisposed = false;
        else
            Dispose();
    }
    UpdateNumbers(fire);

    SavedEventId = fire.Id.value_or(SavedEventId);
    if (fire.Id && IsLeftBehind()) {
        IsLose = false;
        Dispose();
    }
    CheckState();
    Updated.Raise();
}

void UserHungerBase::UpdateUsers(const ServerFireEventData& record) {
    if (!record.Users) return;
    // Adds or refreshes the listed players. Those the record doesn't name stay in the room.
    for (const auto& [uid, user] : record.Users->Data)
        EventUsers[uid] = Game::Global->Users->UpdateListed(EventUsers.Get(uid), uid, user, false);
}

void UserHungerBase::UpdateNumbers(const ServerFireEventData& record) {
    if (record.Reward) Reward = record.Reward;
    InitialPlayersCount = record.InitialPlayersCount.value_or(InitialPlayersCount);
    PlayersCount = record.PlayersCount.value_or(PlayersCount);
    NeedScore = record.NeedScore.value_or(NeedScore);
    CurrentScore = record.CurrentScore.value_or(CurrentScore);
    IsLose = record.IsLose.value_or(IsLose);
    IsClosed = record.Closed.value_or(IsClosed);
    EndRoundTime = record.EndRoundTime.value_or(EndRoundTime);
    SavedNeedLevel = record.SavedNeedLevel.value_or(SavedNeedLevel);
    SetEndFlag(record.EndFlag.value_or(EndFlag()));
    _pause = record.Pause.value_or(_pause);
    SetLoseTryAgainTime(record.NextRoundAfterLoseTime.value_or(LoseTryAgainTime()));

    // The score in the loaded game counts as seen. A later score is new: the contest's window must show it.
    if (LastSeenScore == -1 && record.CurrentScore > 0)
        LastSeenScore = LastSeenPlayersCount == -1 ? CurrentScore : 0;
    // Must follow the score check, which reads this value. Suppose a player joins with score 0
    // among 100 players: the seen score stays -1 and the seen count becomes 100. When the score
    // then becomes 1, the seen score is set to 0, and the win counts as new. If the first record
    // already has score 1, both are still -1, and 1 counts as seen.
    if (LastSeenPlayersCount == -1 && record.PlayersCount > 0) LastSeenPlayersCount = PlayersCount;
}

// --- The contest's icon and windows ---

bool UserHungerBase::NeedShowIcon() const {
    // A joined player is measured by the level saved with the round, and so keeps the icon even
    // when IsActive is false.
    if (!(IsInited() && HaveLevelSaved()) && !IsActive()) return false;
    return (IsLose && !IsClosed) || NeedNewInit() || !IsDisposed;
}

bool UserHungerBase::NeedShowAlarm() const {
    if (CanTakeReward() || (IsLose && IsAvailable())) return true;
    // A player who waits or has joined is alerted only to a new run, and not before the round's
    // time is over.
    if (OnLoseState() || IsInited()) return NeedNewInit() && TimeEndRoundLeft() < 1;
    return true;
}

bool UserHungerBase::NeedWindowShow() const {
    if ((IsInited() || IsDisposed) && !NeedNewInit()) return false;
    return IsActive() && UserEvent::NeedWindowShow();
}

Promise<> UserHungerBase::ShowWindowOnIconClick() {
    OnWindowShow();
    // Checked before IsInited, because a player who has lost can still have a room.
    if (OnLoseState()) return EventScreens::ShowWaitEnter(this);
    return IsInited() ? ShowMainWindow(false, false) : EventScreens::ShowEnter(this);
}
