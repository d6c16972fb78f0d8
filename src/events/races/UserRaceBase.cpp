/*
 * Keeps a race's room in step with the server, and handles joining, finishing and leaving. Update
 * fills the room from a record, or disposes of it if the player has left. EndEvent passes
 * AskForEnd to EventRewards as the way to get the prize, so derived races can change the ending by
 * overriding AskForEnd.
 */
#include "events/races/UserRaceBase.h"

#include "engine/time/Engine.h"
#include "net/operations/EventOperations.h"
#include "net/records/BaseApiResponse.h"
#include "profile/RewardScreens.h"
#include "profile/SendAndApply.h"
#include "profile/TellRefusal.h"
#include "profile/UserData.h"

const bool UserRaceBase::_resets = RegisterReset([] { wasEnabledOnSession = false; });

bool UserRaceBase::CheckAnyRewards() const {
    // Counts the rivals at the finish ahead of the player, and relies on the lines being sorted by
    // points. With NeedScores 10, three prizes and points of 10, 10 and 7, two have finished and
    // one prize is left. Without finishers the result is true, even if no rewards are known yet.
    std::size_t finishers = 0;
    for (const EventUserData& line : Room.RatingData.GetUsers()) {
        if (line.Scores < NeedScores || finishers == Room.Rewards.Count()) break;
        if (line.User->IsCurrent()) return true;
        ++finishers;
    }
    return finishers == 0 || finishers < Room.Rewards.Count();
}

void UserRaceBase::Update(const ServerEventData& record) {
    // The flag is shared by all races, so a record for one of them also changes
    // NeedShowWindowOnAdd for the others.
    wasEnabledOnSession = true;
    if (EventRoom::IsLeft(record)) return Dispose();
    // A record with an Id brings a disposed race back into use.
    if (record.Id) IsDisposed = false;
    const auto& race = static_cast<const ServerRaceEventData&>(record);
    Room.Update(race, race.Rewards);
    NeedScores = race.NeedScores.value_or(NeedScores);
    Updated.Raise();
}

Promise<> UserRaceBase::StartEvent() {
    const auto answer =
        co_await TellRefusal(SendAndApply(RaceStartOperation(ScheduleId, Type())), "time_end", EndTime);
    co_await ShowStartReward(*answer);
}

Promise<UserRaceBase::Items> UserRaceBase::EndEvent(bool isAwaited) {
    co_return (co_await EventRewards::Fetch(Type(), isAwaited, [this] { return AskForEnd(); })).Items;
}

Promise<EventPrize> UserRaceBase::AskForEnd() {
    co_await EventRewards::PrepareEnd(RunEnd());
    // Must come before the request and Dispose, since both can change the room from which place
    // and win are read.
    NoteResult();
    const auto answer = co_await SendAndApply(Quietly(RaceEndOperation(ScheduleId, Type())));
    Dispose();
    co_return EventPrize{EventRewards::OfEnd(*answer), EndPlace};
}

void UserRaceBase::Dispose() {
    // Only the first call empties the room. Later calls do nothing until Update clears the flag.
    if (std::exchange(IsDisposed, true)) return;
    Room.RoomId = 0;
    Room.Dispose();
}

Promise<> UserRaceBase::ShowDrop() {
    if (!NeedShowIcon() || !IsInited() || IsCompleted()) return Promise<>::Resolved();
    return RewardScreens::ShowIconDrop(this, PointsOfWin(), {});
}

Promise<> UserRaceBase::OnLevelEnd() {
    // Also opens the window when the rivals have taken all prizes, because IsCompleted is true
    // then too.
    if (IsActive() && IsCompleted()) OnIconClick({});
    return Promise<>::Resolved();
}

std::string UserRaceBase::Desc() const {
    return Game::Localize("event_desc_" + Type(), {std::to_string(NeedScores)});
}

std::string UserRaceBase::DescFail() const {
    return Game::Localize("race_" + Type() + "_window_fail_desc");
}
