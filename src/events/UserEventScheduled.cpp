#include "events/UserEventScheduled.h"

#include "core/Game.h"
#include "net/records/ServerEventData.h"
#include "offers/bank/UserBank.h"
#include "profile/UserData.h"

void UserEventScheduled::UpdateSchedule(const ServerScheduleItem& schedule) {
    ScheduleId = schedule.Id;
    StartTime = schedule.TimeStart;
    EndTime = schedule.TimeEnd;
    ScheduleNeedLevel = schedule.LevelNeed.value_or(ScheduleNeedLevel);
    if (schedule.BankPosition && Game::User && Game::User->Bank)
        ScheduleBankPosition = Game::User->Bank->GetById(*schedule.BankPosition);
    SetStartReward(schedule.StartReward ? std::optional(*schedule.StartReward) : std::nullopt);
}
