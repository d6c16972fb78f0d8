#include "net/records/BaseApiResponse.h"
#include "standin/StandInServer.h"
#include "standin/events/EventCalendar.h"
#include "standin/events/Prizes.h"

// The hot kitchen is played on the device. The stand-in server only sends its dates, its rules and its prize.

namespace {
const CalendarRow Fire{
    .Type = "fire", .FromLevel = 38, .Begins = 1 * CalendarRow::Day, .Lasts = 3 * CalendarRow::Day};

/// Lists the last run of the hot kitchen until the next one begins, so that a player can still fetch a prize
/// after the run's end.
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
