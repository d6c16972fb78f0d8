/*
 * Takes an event's times, level and gift from its timetable entry, and spaces out attempts to
 * report its end. TellEndLater sets the moment before which CanTellEnd stays false.
 */
#include "events/UserEventScheduled.h"

#include "core/Game.h"
#include "engine/time/Clock.h"
#include "foundation/Format.h"
#include "net/QueryErrors.h"
#include "net/records/ServerEventData.h"
#include "offers/bank/UserBank.h"
#include "profile/UserData.h"
#include "service/WhenConnected.h"

static constexpr double RetrySeconds = 10;

void UserEventScheduled::UpdateSchedule(const ServerScheduleItem& schedule) {
    ScheduleId = schedule.Id;
    StartTime = schedule.TimeStart;
    EndTime = schedule.TimeEnd;
    // Without a level in the entry the former one stays, whereas a missing gift clears the former
    // gift below.
    ScheduleNeedLevel = schedule.LevelNeed.value_or(ScheduleNeedLevel);
    if (schedule.BankPosition && Game::User && Game::User->Bank)
        ScheduleBankPosition = Game::User->Bank->GetById(*schedule.BankPosition);
    SetStartReward(schedule.StartReward ? std::optional(*schedule.StartReward) : std::nullopt);
}

bool UserEventScheduled::CanTellEnd() const {
    return CanAskServer() && Clock::UnscaledTime() >= _endWaitsUntil;
}

void UserEventScheduled::TellEndLater() {
    const Failure failure = Failure::Current();
    const bool isFinal = IsRefusal(failure);
    // No clock time reaches infinity, so a refusal stops the attempts for good. After another
    // failure at 100 seconds, the next attempt can come at 110.
    _endWaitsUntil = isFinal ? std::numeric_limits<double>::infinity() : Clock::UnscaledTime() + RetrySeconds;
    if (isFinal) throw;
    LogWarning(Format("The end of the event {} can't be reported yet: {}", Type(), failure.Text()));
}
