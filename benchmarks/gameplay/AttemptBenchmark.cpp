/*
 * Times GameStats::SaveStats for a level of five by five cells. The record and the stats are made
 * before the loop, so the save alone is timed.
 */
#include "Budget.h"
#include "engine/data/DiskSync.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/time/Engine.h"
#include "gameplay/board/BoardText.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/UserLevelData.h"
#include "net/operations/LevelOperations.h"

/// What each move writes down, for whom the game is ended in the middle of a level.
static void SwipeIsSavedOnASlowDisk(benchmark::State& state) {
    Budget::Milliseconds(state, 4);
    Engine::Reset();
    const TemporaryFolder folder;
    const auto record = Make<UserLevelData>();
    record->Level = BoardText{.rows = {"BGRYP", "RYPBG", "PBGRY", "GRYPB", "YPBGR"}, .moves = 20}.MakeLevel();
    const auto stats = Make<GameStats>(record.Get(), LevelStart());
    // The budget of 4 ms is far below these 20, so a save that waits for the disk misses it.
    DiskSync::PretendSlowness(std::chrono::milliseconds(20));
    for (auto _ : state) stats->SaveStats();
    DiskSync::PretendSlowness({});
    // A save that writes nothing would look fast, so it is marked as an error.
    if (!GameStats::GetLastGameStats()) state.SkipWithError("Nothing was saved");
}
BENCHMARK(SwipeIsSavedOnASlowDisk)->Iterations(50)->UseRealTime();
