#include "app/LevelTrial.h"

#include "config/StaticData.h"
#include "core/Game.h"
#include "devtools/GameBot.h"
#include "engine/core/Random.h"
#include "engine/time/Engine.h"
#include "flow/GameRoot.h"
#include "gameplay/level/LevelsData.h"

#include <algorithm>
#include <cstdio>

namespace {
void PrintRow(const Keep<LevelData>& level, int rounds) {
    std::vector<int> movesLeft;
    for (int round = 1; round <= rounds; ++round) {
        Random::Seed(static_cast<std::uint64_t>(round));
        const auto run = GameBot::Play(level, {});
        while (run.IsPending()) Engine::Frame();
        const GameStats& stats = *run.Get();
        if (stats.Result == GameResult::WIN) movesLeft.push_back(stats.MovesOnEnd);
    }
    std::sort(movesLeft.begin(), movesLeft.end());
    const std::size_t won = movesLeft.size();
    std::printf("%5d %6d %6d %5zu%% %10s\n", level->Id, level->Move, rounds,
                won * 100 / static_cast<std::size_t>(rounds),
                won ? std::to_string(movesLeft[won / 2]).c_str() : "-");
    std::fflush(stdout);
}
} // namespace

void LevelTrial::Run(int level, int rounds) {
    GameRoot::OpenLoaded();
    std::puts("level  moves played    won moves left");
    for (int id = std::max(level, 1); const auto data = Game::Static->Levels->Get(id); ++id) {
        PrintRow(data, rounds);
        if (level) break;
    }
}
