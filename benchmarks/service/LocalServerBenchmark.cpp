/*
 * Times how long the local server takes over a won level when the profile is large. WinLevels does
 * the common work: it sets up a folder, the static data and a server with a filled profile, and
 * clears up afterwards. The benchmarks choose the parent folder and the number of friends, and
 * through `play` how many wins make a pass and what else is timed with them.
 */
#include "Budget.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "engine/data/DiskSync.h"
#include "engine/data/Folders.h"
#include "engine/time/Engine.h"
#include "net/operations/LevelOperations.h"
#include "net/operations/UserOperations.h"
#include "service/local/LocalServiceProvider.h"

#include <filesystem>
#include <functional>

namespace {
ServerUserByRating Somebody(int number) {
    ServerUserByRating user;
    user.Info = ServerUserInfo{
        .Uid = std::to_string(number), .AvatarId = 101, .FirstName = "A player", .league_score = 9};
    user.LevelData.Make().LevelId = user.Place = number;
    return user;
}

/// A player of long standing: every item, fifty places, friends, a full team, ratings and all events.
void MakeOld(BaseApiResponse& profile, int friends) {
    for (const auto& [id, item] : Game::Static->Items->All) profile.GetItems()[id] = 1000;
    for (int i = 1; i <= 50; ++i) {
        const std::string uid = std::to_string(i);
        // Round brackets make twelve copies of one number, for place 3 twelve times 300. Braces
        // would make a list of the two numbers.
        profile.GetLocations().GetLocation(i) = {std::vector<int>(12, i * 100), true};
        profile.GetSettings()["setting_" + uid] = i;
        profile.GetCommunity().ServerUsers[uid] = Somebody(i);
        profile.GetRating().ServerUsersWorld.Make().Data[uid] = Somebody(i);
        for (ServerEventData* event : std::initializer_list<ServerEventData*>{
                 &profile.GetCups().RoyalCup.Make(), &profile.GetContests().Weekly.Make()}) {
            event->Room.Make().UsersScores[uid] = i;
            event->Users.Make().Data[uid] = Somebody(i);
        }
    }
    // Built apart and moved in at the end, so with no friends the profile gets an empty map.
    MaybeMap<std::string, Maybe<ServerUser>> known;
    for (int i = 1; i <= friends; ++i) known[std::to_string(i)] = ServerUser(Somebody(i));
    profile.GetUser().FriendsData = std::move(known);
}

using Win = std::function<void()>;

/// A won level, numbered, answered and saved in a folder below this one. `play` says what is measured: one
/// after the other at once, or else.
void WinLevels(
    benchmark::State& state, const std::filesystem::path& parent, int friends = 50,
    const std::function<void(const Win&)>& play = [](const Win& win) { win(); }) {
    const std::string persistent = Folders::Persistent();
    const std::filesystem::path folder = parent / "local-server-benchmark";
    std::filesystem::create_directories(folder);
    // Set before the server is made, so that it works in this folder from the start.
    Folders::SetPersistent(folder);
    Engine::Reset();
    Game::Localization = Make<GameLocalization>();
    Game::Static = Make<StaticData>();
    for (const Promise<> loading = Game::Static->GetStaticData(); loading.IsPending();) Engine::Frame();
    const auto server = Make<LocalServiceProvider>();
    server->Send(UserInfoOperation());
    MakeOld(server->Data, friends);

    // The answer has to be there as soon as Send returns. One that is still pending isn't resolved
    // either, and is an error like a rejected one.
    const Win win = [&] {
        if (!server->Send(LevelEndOperation({.Level = 12, .Result = 1, .Money = 20})).IsResolved())
            state.SkipWithError("The level's end was rejected");
    };
    for (auto _ : state) play(win);
    state.counters["KB"] = static_cast<double>(WriteJson(server->Data).size()) / 1000;

    // The engine is reset while the folder still exists. Then the old setting comes back, before
    // the folder that it replaces is removed.
    Engine::Reset();
    Folders::SetPersistent(persistent);
    std::filesystem::remove_all(folder);
}

void LocalOperationWithoutTheDisk(benchmark::State& state) {
    Budget::Milliseconds(state, 1);
    // On Linux this folder lies in memory, so what remains is the work of the server and the file
    // system.
    WinLevels(state, "/dev/shm");
}
void LocalOperationOnTheDisk(benchmark::State& state) {
    Budget::Milliseconds(state, 16);
    WinLevels(state, Folders::Cache());
}
/// What a frame pays for it, whatever the disk takes afterwards.
void LocalOperationInAFrame(benchmark::State& state) {
    Budget::Milliseconds(state, 4);
    WinLevels(state, Folders::Cache(), static_cast<int>(state.range(0)), [&](const Win& win) {
        win();
        state.PauseTiming();
        // The disk catches up in each pass, but off the clock. Otherwise writes could pile up, and
        // a later win might pay for the earlier ones.
        DiskSync::Finish();
        state.ResumeTiming();
    });
}
/// Six in a row, until no power cut can take them away.
void LocalOperationsUntilASlowDiskHasThem(benchmark::State& state) {
    Budget::Milliseconds(state, 150);
    DiskSync::PretendSlowness(std::chrono::milliseconds(20));
    WinLevels(state, "/dev/shm", 50, [](const Win& win) {
        for (int i = 0; i < 6; ++i) win();
        // Inside the timing here, because the wait until everything is written is what this one
        // measures.
        DiskSync::Finish();
    });
    // The slowness holds beyond this function, so it is taken back for the benchmarks that follow.
    DiskSync::PretendSlowness({});
}
} // namespace

BENCHMARK(LocalOperationWithoutTheDisk)->UseRealTime();
BENCHMARK(LocalOperationOnTheDisk)->UseRealTime();
BENCHMARK(LocalOperationInAFrame)->ArgName("friends")->Arg(0)->Arg(1000)->UseRealTime();
BENCHMARK(LocalOperationsUntilASlowDiskHasThem)->Iterations(5)->UseRealTime();
