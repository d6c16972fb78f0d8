/*
 * Times ServerDataUpdater::Update with an answer that fills a whole profile. ApplyAnswer sets up
 * the parts of Game, builds the answer once and applies it in each pass. The order matters:
 * WholeProfile walks through the items of Game::Static and the locations of Game::User, so both
 * have to be ready before it is called.
 */
#include "Budget.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "core/Utils.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/time/Engine.h"
#include "events/GlobalData.h"
#include "net/IServiceProvider.h"
#include "net/operations/Operation.h"
#include "net/records/BaseApiResponse.h"
#include "profile/ServerDataUpdater.h"
#include "profile/UserData.h"
#include "profile/locations/UserLocations.h"

namespace {
/// What the model sends by itself is the device's work, and is measured there.
struct SilentServer : IServiceProvider {
    Answer Send(const Operation&, bool) override { return Answer::Rejected(); }
};

/// The largest answer there is: the whole profile of a player who has everything.
BaseApiResponse WholeProfile() {
    BaseApiResponse answer;
    answer.IsLocal = true;
    answer.GetInfo().FirstName = "Ada";
    answer.GetLevelData().LevelId = 40;
    answer.GetLivesInfo().Bonus = 1;
    answer.GetWinBonus().Progress = 2;
    answer.GetUserStateData().State = "fan";
    answer.GetGlobal().Schedule = std::vector<ServerScheduleItem>(20);
    // The id serves as the amount too, so that the amounts differ from item to item.
    for (const auto& [id, item] : Game::Static->Items->All) answer.GetItems()[id] = id;
    for (int i = 0; i < 60; ++i) answer.GetSettings()["tutor_lvl_" + std::to_string(i)] = 1;
    for (int point = 1; point < 15; ++point) answer.GetUser().Ads[point].Partners = {ServerAdPartner()};
    for (const UserLocation* place : Game::User->Locations->All)
        for (const UserQuest* quest : place->Quests)
            answer.GetLocations().GetLocation(place->Id()).FinishedQuests.push_back(quest->Id());
    return answer;
}

void ApplyAnswer(benchmark::State& state) {
    Budget::Milliseconds(state, 0.2);
    const TemporaryFolder folder;
    Engine::Reset();
    Utils::SetMainContainer(EventController::Create());
    Game::Localization = Make<GameLocalization>();
    Game::Static = Make<StaticData>();
    // Loading goes on in the engine's frames, so they are run until the promise is settled.
    for (const Promise<> loading = Game::Static->GetStaticData(); loading.IsPending();) Engine::Frame();
    // Has to be there before the user is made, so that whatever the model sends meets this server.
    Game::ServiceProvider = Make<SilentServer>();
    Game::ServerDataUpdater = Make<ServerDataUpdater>();
    Game::Global = Make<GlobalData>();
    Game::User = Make<UserData>();
    Game::User->Init();

    const BaseApiResponse answer = WholeProfile();
    // From the second pass on, the answer meets a user to whom it has been applied before.
    for (auto _ : state) Game::ServerDataUpdater->Update(answer);
    // WholeProfile has set level 40. Any other level shows that the time was taken of an update
    // that didn't work.
    if (Game::User->Level() != 40) state.SkipWithError("The answer was not applied");
    Engine::Reset();
}
BENCHMARK(ApplyAnswer);
} // namespace
