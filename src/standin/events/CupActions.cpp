/*
 * Registers two ranked events, "king" and "royal", through the initialisers of one constant array.
 * The calendar writes each event's runs into a player's schedule, a join request puts the player
 * in a room for a run, and an end request settles the prize. `EventRooms` keeps the rooms and
 * scores, and calls back here for prizes, records and league statistics. The type string links
 * these parts, so it must be the same in each.
 */
#include "net/operations/EventOperations.h"
#include "net/records/BaseApiResponse.h"
#include "standin/PlayerStatistics.h"
#include "standin/StandInServer.h"
#include "standin/events/EventCalendar.h"
#include "standin/events/EventRooms.h"
#include "standin/events/Prizes.h"

// The stand-in server's royal cup, from Thursday to Sunday evening, and the league, which begins anew every
// Monday.

namespace {
using enum PrizeItem;

// Each count includes the player, so a cup room has at most 19 rivals.
constexpr int CupPlayers = 20, LeaguePlayers = 30;

/// Adds the prize `least` for each further place down to the middle of the ranking.
RewardsByPlace DownToTheMiddle(Prizes prizes, int players, ItemCount least) {
    // Starts after the number of listed prizes, so their places must run from 1 without a gap. The
    // cup lists five and 20 / 2 is 10, so places 6 to 10 get 25 coins and place 11 gets nothing.
    for (int place = prizes.Count() + 1; place <= players / 2; ++place) prizes[place] = {least};
    return prizes;
}

RewardsByPlace CupPrizes() {
    return DownToTheMiddle({{1, {400 * Coins, 1 * Lives1Hour, 1 * LightBall}},
                            {2, {250 * Coins, 1 * Lives15Minutes}},
                            {3, {150 * Coins, 1 * Tnt}},
                            {4, {75 * Coins}},
                            {5, {50 * Coins}}},
                           CupPlayers, 25 * Coins);
}

RewardsByPlace LeaguePrizes() {
    return DownToTheMiddle({{1, {500 * Coins, 2 * LightBall}},
                            {2, {300 * Coins, 2 * Tnt}},
                            {3, {200 * Coins, 2 * LineBomb}},
                            {4, {100 * Coins}},
                            {5, {1 * Spoon}}},
                           LeaguePlayers, 40 * Coins);
}

// `EventRooms` also calls this on a device's saved game to read the room's id and scores, so only
// the reward may be changed here.
ServerEventData& CupIn(ServerGlobalData& global, const RoomKind& kind) {
    ServerCupEventData& cup = global.Cups.Make().RoyalCup.Make();
    cup.Reward = kind.Rewards();
    return cup;
}

ServerEventData& LeagueIn(ServerGlobalData& global, const RoomKind& kind) {
    ServerLeague& league = global.Leagues.Make().LeagueData.Make();
    league.Reward = kind.Rewards();
    return league;
}

void ListLeagues(EventCalendar::Runs runs, ServerGlobalData& global) {
    for (ServerScheduleItem& run : runs) run.LocationId = StandInRules::ReadLastPlace();
    global.Leagues.Make().Schedule = std::move(runs);
}

// `EventRooms` skips this for a room that the player has already left, so a repeated end request
// doesn't count the score twice.
void CountLeague(StandInCall& call, int score, int place, BaseApiResponse& answer) {
    PlayerStatistics::Add(call, &ServerUserInfo::league_all_score, score, answer);
    PlayerStatistics::RaiseTo(call, &ServerUserInfo::league_max_score, score, answer);
    if (place == 1) PlayerStatistics::Add(call, &ServerUserInfo::league_place_1, 1, answer);
}

// The cup begins 3 days and 18 hours after Monday midnight, which is Thursday at 18:00 UTC. The
// league's row keeps the defaults: a run fills the whole week and the next follows at once.
const bool KNOWN[] = {
    EventCalendar::Know({{.Type = "king",
                          .FromLevel = 28,
                          .Begins = 3 * CalendarRow::Day + 18 * CalendarRow::Hour,
                          .Lasts = 3 * CalendarRow::Day}},
                        [](EventCalendar::Runs runs, ServerGlobalData& global) {
                            global.Cups.Make().Schedule = std::move(runs);
                        }),
    EventRooms::Know({.Type = "king",
                      .Players = CupPlayers,
                      .Pace = 0.315,
                      .HeadStartHours = 12,
                      .Rewards = CupPrizes,
                      .RecordIn = CupIn}),
    StandInServer::Answer<CupInitOperation>([](StandInCall& call, const auto& request, auto& answer) {
        // Joining again during the same run leads back to the same room, unless the player has
        // left it.
        EventRooms::Join(call, "king", request.Id, answer);
    }),
    StandInServer::Answer<CupEndOperation>([](StandInCall& call, const auto& request, auto& answer) {
        EventRooms::End(call, request.Type, answer);
    }),

    EventCalendar::Know({{.Type = "royal"}}, ListLeagues),
    EventRooms::Know({.Type = "royal",
                      .Players = LeaguePlayers,
                      .Pace = 0.27,
                      .HeadStartHours = 24,
                      .IsAfterLastLevel = true,
                      .Rewards = LeaguePrizes,
                      .RecordIn = LeagueIn,
                      .OnResult = CountLeague}),
    StandInServer::Answer<LeagueInitOperation>([](StandInCall& call, const auto& request, auto& answer) {
        EventRooms::Join(call, "royal", request.Id, answer);
    }),
    StandInServer::Answer<LeagueEndOperation>([](StandInCall& call, const auto& request, auto& answer) {
        EventRooms::End(call, request.Type, answer);
    }),
};
} // namespace
