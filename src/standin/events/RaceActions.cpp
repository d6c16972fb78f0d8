/*
 * Registers five races with the calendar and the rooms, and answers the operations that start and
 * end a race. The calendar rows decide when each race runs, while a RoomKind holds its finish,
 * prizes and the pace of the invented rivals. Both are tied together only by the type's text, such
 * as "tip", which must be the same in each. Starting a race passes the requested type and run to
 * EventRooms, and ending it needs only the type.
 */
#include "net/operations/EventOperations.h"
#include "net/records/BaseApiResponse.h"
#include "net/records/RaceKinds.h"
#include "standin/StandInServer.h"
#include "standin/events/EventCalendar.h"
#include "standin/events/EventRooms.h"
#include "standin/events/Prizes.h"

// The stand-in server's races. Each runs for two days, and then there is none for two days.

namespace {
using enum PrizeItem;

constexpr int FromLevel = 24;
// Lengths are in seconds. A turn is four days, two with a race and two without, and the pause
// after a lost level is 900 seconds.
constexpr std::int64_t Length = 2 * CalendarRow::Day, Turn = 2 * Length, Cooldown = 15 * 60;

RewardsByPlace PlacePrizes() {
    return Prizes{{1, {300 * Coins, 1 * LightBall, 1 * Spoon}},
                  {2, {150 * Coins, 1 * Tnt}},
                  {3, {75 * Coins, 1 * LineBomb}}};
}

RewardsByPlace StagePrizes() {
    return Prizes{
        {1, {200 * Coins, 1 * Tnt}}, {2, {300 * Coins, 1 * LightBall}}, {3, {500 * Coins, 1 * Lives1Hour}}};
}

template <auto Member>
ServerEventData& RaceIn(ServerGlobalData& global, const RoomKind& kind) {
    auto& race = (global.Races.Make().*Member).Make();
    race.NeedScores = kind.Finish;
    // Only the records of races with stages have a Cooldown field. The test happens at compile
    // time, so one template serves both kinds of record, and the branch that doesn't fit isn't
    // compiled for it.
    if constexpr (requires { race.Cooldown; }) {
        race.Cooldown = kind.RestAfterLoss;
        race.PlayersNeed = kind.Players;
        race.AllStagesReward = kind.Rewards();
    } else {
        race.Rewards = kind.Rewards();
    }
    return race;
}

/// Registers a race. `./bench --benchmark_filter='Casual|Sitting'` measures how often players win a prize
/// with these numbers, and how often they are beaten.
template <auto Member>
bool KnowRace(const char* type, int finish, double pace, int mostAtOnce = 1) {
    return EventRooms::Know({.Type = type,
                             .Pace = pace,
                             .MostAtOnce = mostAtOnce,
                             .HeadStartHours = 24,
                             .Finish = finish,
                             .Rewards = PlacePrizes,
                             .RecordIn = RaceIn<Member>});
}

// There is no head start here, and a won level is worth 0.6 points for a rival. Points are rounded
// down, so a rival needs nine wins for the finish at 5: eight give 4.8, which counts as 4, and
// nine give 5.4.
template <auto Member>
bool KnowStageRace(const char* type) {
    return EventRooms::Know({.Type = type,
                             .Pace = 0.6,
                             .Finish = 5,
                             .RestAfterLoss = Cooldown,
                             .Rewards = StagePrizes,
                             .RecordIn = RaceIn<Member>});
}

CalendarRow InTurn(int number, const char* type, Maybe<ItemCount> startReward = nullptr) {
    // The round has one turn for each entry of RaceKinds, so a new race needs an entry there and
    // the next free number here. Number 2 begins 8 days and 9 hours into the round.
    constexpr std::int64_t round = std::tuple_size_v<decltype(RaceKinds)> * Turn,
                           hour = 9 * CalendarRow::Hour;
    return {type, FromLevel, round, number * Turn + hour, Length, std::move(startReward)};
}

const bool KNOWN[] = {
    EventCalendar::Know({InTurn(0, "delivery", 1 * Lives15Minutes), InTurn(1, "midnight"),
                         InTurn(2, "tip", 1 * LineBomb), InTurn(3, "picnic"), InTurn(4, "mouse", 1 * Tnt)},
                        [](EventCalendar::Runs runs, ServerGlobalData& global) {
                            global.Races.Make().Schedule = std::move(runs);
                        }),
    KnowRace<&ServerRaces::Delivery>("delivery", 8, 0.33),
    KnowRace<&ServerRaces::Tip>("tip", 7, 0.32),
    KnowRace<&ServerRaces::Mouse>("mouse", 11, 0.5, 3),
    KnowStageRace<&ServerRaces::Midnight>("midnight"),
    KnowStageRace<&ServerRaces::Picnic>("picnic"),
    StandInServer::Answer<RaceStartOperation>([](StandInCall& call, const auto& request, auto& answer) {
        EventRooms::Join(call, request.Type, request.Id, answer);
    }),
    StandInServer::Answer<RaceEndOperation>([](StandInCall& call, const auto& request, auto& answer) {
        EventRooms::End(call, request.Type, answer);
    }),
};
} // namespace
