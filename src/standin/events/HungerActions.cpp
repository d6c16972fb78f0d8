#include "net/records/BaseApiResponse.h"
#include "standin/StandInServer.h"
#include "standin/events/EventCalendar.h"
#include "standin/events/Prizes.h"

// The hot kitchen is played on the device: the server only says when, and for how much.

namespace {
const CalendarRow Fire{
    .Type = "fire", .FromLevel = 38, .Begins = 1 * CalendarRow::Day, .Lasts = 3 * CalendarRow::Day};

/// The last run stays listed until the next one, so that a prize that wasn't fetched in time still can be.
void PublishFire(EventCalendar::Runs, ServerGlobalData& global) {
    ServerHungerScheduleItem run;
    static_cast<ServerScheduleItem&>(run) = Fire.LastRun(StandInServer::Now());
    run.PlayersCount = 100;
    run.NeedScore = 5;
    run.Pause = 30 * 60;
    run.Reward = std::vector{5000 * PrizeItem::Coins};
    run.Settings = ServerHungerScheduleSettings{.MinReward = 400,
                                                .MaxReward = 1000,
                                                .ReturnProcent = 60,
                                                .RandomStep = 30,
                                                .RoundTime = CalendarRow::Day};
    global.Hunger.Make().Schedule = std::vector{run};
}

const bool KNOWN = EventCalendar::Know({Fire}, PublishFire);
} // namespace
