#include "Budget.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/time/Engine.h"
#include "net/query/SignedRequest.h"
#include "standin/StandInServer.h"

namespace {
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
    const auto act = [&](const StandInAccount& player, Json::Map members) {
        members["uid"] = player.Uid;
        members["auth_key"] = player.AuthKey;
        return Post(*server, "api.php", members);
    };
    for (int i = 0; i < 8; ++i) {
        const Json profile = Json::Map{{"sett", Json::Map{{"x", std::string(1'900'000, 'x')}}}};
        const std::string answer =
            act(server->Accounts.Create(), {{"action", "profile"}, {"serv_user", profile}});
        if (answer.find("error") != answer.npos) state.SkipWithError("The upload was refused");
    }
    const StandInAccount& honest = server->Accounts.Create();
    for (auto _ : state) benchmark::DoNotOptimize(act(honest, {{"action", "online"}}));
    Engine::Reset();
}
BENCHMARK(RequestBesideFullAccounts)->UseRealTime()->Unit(benchmark::kMillisecond);
} // namespace
