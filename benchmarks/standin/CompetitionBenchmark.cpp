#include "Budget.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "net/records/BaseApiResponse.h"
#include "standin/StandInServer.h"
#include "standin/events/EventCalendar.h"
#include "standin/events/EventRooms.h"

#include <random>

namespace {
constexpr int Runs = 400;
constexpr std::int64_t Hour = CalendarRow::Hour, HalfDay = 12 * Hour, SecondsOfLevel = 150;

/// What the player is told of a room.
struct Sight {
    const EventRoomData& room;
    const RewardsByPlace& rewards;
    int finish = 0; ///< none
};
Sight OfRace(const ServerRaceEventData& race) {
    return {*race.Room, race.Rewards, *race.NeedScores};
}
Sight OfRanking(const auto& ranking) {
    return {*ranking.Room, ranking.Reward};
}

struct Competition {
    const char* type;
    Sight (*look)(const ServerGlobalData&);
};
const Competition Delivery{"delivery", [](const auto& all) { return OfRace(*all.Races->Delivery); }},
    Tip{"tip", [](const auto& all) { return OfRace(*all.Races->Tip); }},
    Mouse{"mouse", [](const auto& all) { return OfRace(*all.Races->Mouse); }},
    Cup{"king", [](const auto& all) { return OfRanking(*all.Cups->RoyalCup); }},
    League{"royal", [](const auto& all) { return OfRanking(*all.Leagues->LeagueData); }};

/// Somebody who wins six levels of ten, against the server's invented players.
class Contestant {
public:
    explicit Contestant(const Competition& competition)
        : _competition(competition) {}
    ~Contestant() { Engine::Reset(); }

    struct Result {
        int place = 0; ///< 0 for who hasn't reached the finish
        bool isPaid = false;
    };

    /// Of four or five levels each, at eight o'clock, from the first or second time in the next run on.
    Result PlayTwiceADay() {
        const std::int64_t start = NextRun(), sinceEight = (start - 8 * Hour) % HalfDay;
        for (Begin(start - sinceEight + (1 + Dice(2)) * HalfDay); _now < _run.TimeEnd; _now += HalfDay)
            if (FinishesWithin(4 + Dice(2))) return Look();
        _now = _run.TimeEnd - 1;
        return Look();
    }
    /// From any of its first twelve hours on.
    Result PlayInOneSitting() {
        Begin(NextRun() + Dice(12) * Hour);
        FinishesWithin(1000);
        return Look();
    }

private:
    int Dice(int sides) { return static_cast<int>(_dice() % static_cast<unsigned>(sides)); }

    std::int64_t NextRun() {
        _run = EventCalendar::Upcoming(_competition.type, _run.TimeEnd + CalendarRow::Day);
        return _run.TimeStart;
    }
    void Begin(std::int64_t now) {
        _now = now;
        _score = _streak = _finish = 0;
        Look();
    }

    /// Whether that is enough to reach the finish, where there is one.
    bool FinishesWithin(int levels) {
        const std::int64_t begin = _now;
        for (; levels > 0; --levels) {
            _now += SecondsOfLevel;
            const bool isWon = Dice(10) < 6;
            if (isWon) _score += PointsOfWin();
            _streak = isWon ? std::min(_streak + 1, 3) : 0;
            if (_finish > 0 && _score >= _finish) return true;
        }
        _now = begin;
        return false;
    }
    int PointsOfWin() {
        constexpr int ofHardness[] = {1, 1, 2, 1, 3};
        if (&_competition == &Mouse) return _streak;
        return _finish > 0 ? 1 : ofHardness[Dice(5)];
    }

    /// Who asks to join again is told of the same room.
    Result Look() {
        Clock::HoldUtc(_now);
        StandInCall call{*_server, _account, _now};
        BaseApiResponse answer;
        EventRooms::Join(call, _competition.type, _run.Id, answer);
        const Sight sight = _competition.look(answer.GetGlobal());
        _finish = sight.finish;
        if (_score < _finish) return {};
        int place = 1;
        for (const auto& [uid, score] : sight.room.UsersScores)
            if (uid != _account.Uid && score >= _score) ++place;
        return {place, sight.rewards.Has(place)};
    }

    const Competition& _competition;
    const Keep<StandInServer> _server = Make<StandInServer>();
    StandInAccount& _account = _server->Accounts.Create();
    ServerScheduleItem _run{.TimeEnd = 1'767'571'200};
    std::int64_t _now = 0;
    int _score = 0, _streak = 0, _finish = 0;
    std::mt19937 _dice{1};
};

/// How many of a hundred win a prize when they look in twice a day.
void CasualPrizes(benchmark::State& state, const Competition* competition, double goal) {
    std::vector<int> places;
    int paid = 0;
    for (auto _ : state) {
        Contestant player(*competition);
        for (int run = 0; run < Runs; ++run) {
            const Contestant::Result result = player.PlayTwiceADay();
            places.push_back(result.place);
            paid += result.isPaid;
        }
    }
    std::ranges::sort(places);
    Budget::Share(state, goal, 100.0 * paid / Runs);
    if (places.front() > 0) state.counters["place"] = places[Runs / 2];
}

/// How many of a hundred who play until they are there find somebody before them.
void BeatenInOneSitting(benchmark::State& state, const Competition* race) {
    int beaten = 0;
    for (auto _ : state) {
        Contestant player(*race);
        for (int run = 0; run < Runs; ++run) beaten += player.PlayInOneSitting().place > 1;
    }
    Budget::Share(state, 5, 100.0 * beaten / Runs);
}

const bool KNOWN = [] {
    const auto add = [](const char* what, const Competition& competition, auto measure, auto... goal) {
        benchmark::RegisterBenchmark((what + std::string("/") + competition.type).c_str(), measure,
                                     &competition, goal...)
            ->Unit(benchmark::kMillisecond)
            ->Iterations(1);
    };
    for (const Competition* race : {&Delivery, &Tip, &Mouse}) {
        add("CasualPrizes", *race, &CasualPrizes, 25.0);
        add("BeatenInOneSitting", *race, &BeatenInOneSitting);
    }
    for (const Competition* ranking : {&Cup, &League}) add("CasualPrizes", *ranking, &CasualPrizes, 40.0);
    return true;
}();
} // namespace
