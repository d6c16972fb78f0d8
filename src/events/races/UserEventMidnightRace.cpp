/*
 * Runs a race that a player can enter again after a loss. When the race ends for the player,
 * AskForEnd asks the server either for a pause or leaves the room for good. Update reads the
 * pause's end from the server's record and starts a timer that checks every frame whether the
 * pause is over. EndCooldown then tells the server so while the race still runs, and otherwise
 * ends the race.
 */
#include "events/races/UserEventMidnightRace.h"

#include "engine/time/Streams.h"
#include "events/races/GlobalRaces.h"
#include "net/operations/EventOperations.h"
#include "profile/SendAndApply.h"
#include "profile/TellRefusal.h"
#include "service/WhenConnected.h"

void UserEventMidnightRace::Update(const ServerEventData& record) {
    UserRaceBase::Update(record);
    // The base's update disposes of the race if the record says that the player has left. Such a
    // record must not start a pause.
    if (IsDisposed) return;
    const auto& race = static_cast<const ServerMidnightRaceData&>(record);
    if (race.CooldownEndTime) {
        // The old timer ends even if the new time is 0, so a record that cancels the pause leaves
        // no timer behind.
        _cooldownTimer.End();
        CooldownEndTime = *race.CooldownEndTime;
        if (CooldownEndTime > 0) {
            _cooldownTimer = Streams::EveryFrame(this, [this] {
                if (CanEndCooldown()) OnCooldownEnd();
            });
            if (!IsLose()) return;
        }
    }
    CooldownTime = race.Cooldown.value_or(CooldownTime);
    PlayersNeed = race.PlayersNeed.value_or(PlayersNeed);
    if (race.AllStagesReward) AllStagesReward = race.AllStagesReward;
    NeedShowEnd = race.NeedShowEnd.value_or(NeedShowEnd);
    NeedReinit = race.NeedReinit.value_or(NeedReinit);
}

void UserEventMidnightRace::Free() {
    _cooldownTimer.End();
    UserRaceBase::Free();
}

Promise<> UserEventMidnightRace::StartEvent() {
    // The answer is only fetched here and applied further down, which leaves room for deleting the
    // old data in between.
    const auto answer = co_await TellRefusal(
        Game::ServiceProvider->RequestPromise(RaceStartOperation(ScheduleId, Type())), "time_end", EndTime);
    // The saved data of the former room is deleted first, so that none of it is merged into the new room.
    // That also replaces this object by a new one.
    if (answer->Error.empty()) co_await SetNoNeedReinitRequest(true);
    ApplyOrThrow(*answer);
    co_await ShowStartReward(*answer);
}

void UserEventMidnightRace::AfterInit() {
    // Looks the race up again by its type, because joining has replaced the object on which
    // StartEvent ran.
    if (auto* joined = GlobalRaces::OfType<UserEventMidnightRace>(Type())) ShowJoined(joined);
}

Promise<EventPrize> UserEventMidnightRace::AskForEnd() {
    co_await EventRewards::PrepareEnd(RunEnd());
    // Place and win are noted while the room still holds its players, as Dispose empties it.
    NoteResult();
    // Kept in a local, so that the requests below name the same run even if an awaited answer
    // changes this object.
    const int id = ScheduleId;
    co_await SetNoNeedReinitRequest(false);
    const auto answer = co_await Game::ServiceProvider->RequestPromise(Quietly(RaceEndOperation(id, Type())));
    const Items prize = EventRewards::OfEnd(*answer);
    // A pause makes sense only if it can end before the race does. With a CooldownTime of 600, a
    // player with 600 seconds left gets a pause, but with 500 left the race ends for the player.
    const bool hasTimeForAnother = IsAvailable() && TimeLeft() >= CooldownTime;
    if (answer->Error.empty() && EndPlace != 1 && prize.empty() && hasTimeForAnother) {
        co_await SendAndApply(RaceCooldownOperation(id, Type()));
    } else {
        ApplyOrThrow(*answer);
        Dispose();
    }
    co_return EventPrize{prize, EndPlace};
}

Promise<> UserEventMidnightRace::SendShowedEndRequest() {
    return SendAndApply(RaceShowEndOperation(ScheduleId, Type())).WithoutValue();
}

Promise<> UserEventMidnightRace::SetNoNeedReinitRequest(bool needClearData) {
    return SendAndApply(RaceSetNoNeedReinitOperation(ScheduleId, Type(), needClearData)).WithoutValue();
}

/// True if the player's pause is over, and its end can be handled now. After the race's end, that needs a
/// connection.
bool UserEventMidnightRace::CanEndCooldown() const {
    return !IsDisposed && !IsLose() && (IsAvailable() || CanTellEnd());
}

void UserEventMidnightRace::OnCooldownEnd() {
    // The timer calls this every frame while the pause's end is unhandled. A new attempt starts
    // only when the last one has settled, or else each frame would send a request.
    if (!_cooldownEnd || !_cooldownEnd.IsPending()) _cooldownEnd = EndCooldown();
}

Promise<> UserEventMidnightRace::EndCooldown() {
    if (IsAvailable()) {
        // Stopped before the request, so that the next frames don't report the same end again. In
        // the branch below the timer keeps running, and can try again after a failure.
        _cooldownTimer.End();
        co_await SendAndApply(RaceCooldownEndOperation(ScheduleId, Type()));
        co_return;
    }
    try {
        co_await EndEvent(false);
    } catch (...) {
        TellEndLater();
    }
}

bool UserEventMidnightRace::NeedWindowShow() const {
    if (IsLose()) return false;
    // While the race runs, the window is due for a player who hasn't joined or must join anew.
    // After its end, it is due only for one who has joined.
    return IsCompleted() || (IsAvailable() ? !IsInited() || NeedReinit : IsInited());
}

void UserEventMidnightRace::OnIconClick(const LogParams& addLogParams) {
    if (IsLose()) return ShowCooldown(this);
    !IsAvailable() || (IsInited() && !NeedReinit) ? ShowMainWindow(addLogParams) : ShowInvitation(this);
}
