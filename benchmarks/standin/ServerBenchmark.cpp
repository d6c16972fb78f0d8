#include "Budget.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "net/query/SignedRequest.h"
#include "profile/UserData.h"
#include "standin/StandInServer.h"
#include "standin/teams/TeamChanges.h"

#include <chrono>

namespace {
// The signature is taken over the very string that is sent and stands directly before it, so the
// JSON is printed once and used for both.
std::string Post(StandInServer& server, const std::string& file, const Json::Map& members) {
    const std::string json = Json(members).Print();
    return server.Handle(file, SignedRequest::Signature(json) + json).bytes;
}

/// What one request costs while others have uploaded all that the server takes.
void RequestBesideFullAccounts(benchmark::State& state) {
    Budget::Milliseconds(state, 5);
    const TemporaryFolder folder;
    Engine::Reset();
    const auto server = Make<StandInServer>(StandInServer::UsualFolder());
    // `members` comes by value, so the uid and key are added to a copy.
    const auto act = [&](const StandInAccount& player, Json::Map members) {
        members["uid"] = player.Uid;
        members["auth_key"] = player.AuthKey;
        return Post(*server, "api.php", members);
    };
    // Eight uploads of 1,900,000 characters, some 15 MB together, are done before timing starts.
    for (int i = 0; i < 8; ++i) {
        const Json profile = Json::Map{{"sett", Json::Map{{"x", std::string(1'900'000, 'x')}}}};
        const std::string answer =
            act(server->Accounts.Create(), {{"action", "profile"}, {"serv_user", profile}});
        // A refused upload would leave less in the server than the benchmark claims to measure.
        if (answer.find("error") != answer.npos) state.SkipWithError("The upload was refused");
    }
    const StandInAccount& honest = server->Accounts.Create();
    for (auto _ : state) benchmark::DoNotOptimize(act(honest, {{"action", "online"}}));
    Engine::Reset();
}
BENCHMARK(RequestBesideFullAccounts)->UseRealTime()->Unit(benchmark::kMillisecond);

/// What the first question costs a member of a team who has been away for so many days. It may take a
/// frame: the game asks at a start, and when the player comes back.
void StartAfterDaysAway(benchmark::State& state) {
    Budget::Milliseconds(state, 16);
    constexpr std::int64_t firstStart = 1'799'020'800;
    // Everything is built anew in each iteration, so the timed question is the first one after the
    // gap.
    for (auto _ : state) {
        Engine::Reset();
        Clock::HoldUtc(firstStart);
        const auto server = Make<StandInServer>();
        StandInAccount& player = server->Accounts.Create();
        player.Level = 30;
        TeamChanges(*server, StandInTeams(*server).Require(1), firstStart).Enter(player.Uid);
        const Json::Map question{
            {"action", "info_server"}, {"uid", player.Uid}, {"auth_key", player.AuthKey}};
        Post(*server, "api.php", question);
        // For the argument 14 the clock moves on by 14 * 86400 = 1,209,600 seconds.
        Clock::HoldUtc(firstStart + state.range(0) * 86400);
        const auto start = std::chrono::steady_clock::now();
        benchmark::DoNotOptimize(Post(*server, "api.php", question));
        // UseManualTime makes this the time that counts, so the set-up above stays out of it.
        state.SetIterationTime(
            std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
    Clock::HoldUtc(-1);
    Engine::Reset();
}
BENCHMARK(StartAfterDaysAway)->Arg(1)->Arg(14)->Arg(365)->UseManualTime()->Unit(benchmark::kMillisecond);
} // namespace
