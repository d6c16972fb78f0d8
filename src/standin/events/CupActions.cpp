#include "config/StaticData.h"
#include "config/events/StaticLeagues.h"
#include "config/progress/Locations.h"
#include "core/Game.h"
#include "net/operations/EventOperations.h"
#include "net/records/BaseApiResponse.h"
#include "standin/StandInServer.h"
#include "standin/events/EventCalendar.h"
#include "standin/events/EventRooms.h"

// The stand-in server's royal cup, from Friday to Sunday, and its league, which begins anew every Monday. Their
// prizes are those of the configuration.

namespace {
constexpr std::int64_t Day = CalendarRow::Day;

RewardsByPlace CupPrizes() {
    const ServerCupsData* cup = Game::Static ? Game::Static->StaticCups->GetByType("king") : nullptr;
    return cup ? RewardsByPlace(cup->Rewards) : RewardsByPlace();
}

RewardsByPlace LeaguePrizes() {
    const ServerLeaguesData* league = Game::Static ? Game::Static->StaticLeagues->GetByType("royal") : nullptr;
    return league ? RewardsByPlace(league->RewardsForPlace) : RewardsByPlace();
}

/// It opens after the last place.
void ListLeagues(EventCalendar::Runs runs, ServerGlobalData& global) {
    if (!Game::Static || !Game::Static->Locations) return;
    for (ServerScheduleItem& run : runs)
        for (const auto& [id, place] : Game::Static->Locations->All) run.LocationId = std::max(id, run.LocationId.value_or(0));
    global.Leagues.Make().Schedule = std::move(runs);
}

const bool known[] = {
    EventCalendar::Know({{.Type = "king", .FromLevel = 28, .Begins = 4 * Day, .Lasts = 3 * Day}},
                        [](EventCalendar::Runs runs, ServerGlobalData& global) { global.Cups.Make().Schedule = std::move(runs); }),
    EventRooms::Know({.Type = "king", .Players = 20, .Pace = 0.4, .HeadStartHours = 12, .Rewards = CupPrizes,
                      .RecordIn = [](ServerGlobalData& global, const RoomKind&) -> auto& { return global.Cups.Make().RoyalCup.Make(); }}),
    StandInServer::Answer<CupInitOperation>(
        [](StandInCall& call, const auto& request, auto& answer) { EventRooms::Join(call, "king", request.Id, answer); }),
    StandInServer::Answer<CupEndOperation>(
        [](StandInCall& call, const auto& request, auto& answer) { EventRooms::End(call, request.Type, answer); }),

    EventCalendar::Know({{.Type = "royal"}}, ListLeagues),
    EventRooms::Know({.Type = "royal", .Players = 30, .Pace = 0.3, .HeadStartHours = 24, .Rewards = LeaguePrizes,
                      .RecordIn = [](ServerGlobalData& global, const RoomKind&) -> auto& { return global.Leagues.Make().LeagueData.Make(); }}),
    StandInServer::Answer<LeagueInitOperation>(
        [](StandInCall& call, const auto& request, auto& answer) { EventRooms::Join(call, "royal", request.Id, answer); }),
    StandInServer::Answer<LeagueEndOperation>(
        [](StandInCall& call, const auto& request, auto& answer) { EventRooms::End(call, request.Type, answer); }),
};
} // namespace
