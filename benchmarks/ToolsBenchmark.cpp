/*
 * Times 3,000 checks by the level validator on the packaged levels, which are read before the
 * timing starts.
 */
#include "Budget.h"
#include "config/levels/LevelsData.h"
#include "devtools/levels/LevelValidator.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"

static void Validate3000Levels(benchmark::State& state) {
    Budget::Milliseconds(state, 1000);
    LevelsData levels(
        LevelsData::ReadLines(Files::ReadText(Folders::Packaged() + "/Static/grp_1/levels_split.json")));
    // The loop goes round the levels from 1: with 100 of them, i = 250 checks level 51.
    const int count = static_cast<int>(levels.Count());
    for (auto _ : state)
        for (int i = 0; i < 3000; ++i)
            benchmark::DoNotOptimize(LevelValidator::Check(*levels.Get(1 + i % count), true));
}
BENCHMARK(Validate3000Levels)->Unit(benchmark::kMillisecond);
