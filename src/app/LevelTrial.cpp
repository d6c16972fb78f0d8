#include "app/LevelTrial.h"

#include "config/StaticData.h"
#include "config/progress/StaticWinBonus.h"
#include "core/Game.h"
#include "core/Settings.h"
#include "devtools/bot/GameBot.h"
#include "engine/core/Random.h"
#include "engine/data/Records.h"
#include "engine/time/Engine.h"
#include "flow/GameRoot.h"
#include "foundation/Format.h"
#include "gameplay/level/LevelsData.h"

#include <algorithm>
#include <cstdio>

namespace {
/// The bot stands in for a class of players by how often it finds the best move.
constexpr std::pair<LevelCurveDifficulty, float> playerClasses[] = {{LevelCurveDifficulty::EASY, 0.5f},
                                                                    {LevelCurveDifficulty::MEDIUM, 0.7f},
                                                                    {LevelCurveDifficulty::HARD, 0.9f}};
constexpr float simplifications[] = {1, 2, 3};

/// Frame by frame, as a player does: a headless board does at once what takes its time here, and some of its
/// levels need a fifth more or fewer moves.
std::vector<Keep<GameStats>> PlayRounds(const LevelData& original, int rounds, const LevelStart& start) {
    GameBot::timeScale = 1;
    const Keep<LevelData> level = GameBot::WithoutClock(original);
    std::vector<Keep<GameStats>> games;
    for (int round = 1; round <= rounds; ++round) {
        Random::Seed(static_cast<std::uint64_t>(round));
        const auto run = GameBot::Play(level, start);
        while (run.IsPending()) Engine::Frame();
        games.push_back(run.Get());
    }
    return games;
}

void PrintRow(const Keep<LevelData>& level, int rounds) {
    std::vector<int> movesLeft;
    for (const auto& game : PlayRounds(*level, rounds, {}))
        if (game->Result == GameResult::WIN) movesLeft.push_back(game->MovesOnEnd);
    std::ranges::sort(movesLeft);
    const std::size_t won = movesLeft.size();
    std::printf("%5d %6d %6d %5zu%% %10s\n", level->Id, level->Move, rounds,
                won * 100 / static_cast<std::size_t>(rounds),
                won ? std::to_string(movesLeft[won / 2]).c_str() : "-");
    std::fflush(stdout);
}

Keep<LevelData> LevelOf(int id) {
    const Keep<LevelData> level = Game::Static->Levels->Get(id);
    if (!level) throw std::runtime_error(Format("There is no level {}", id));
    return level;
}
} // namespace

void LevelTrial::Run(int level, int rounds) {
    GameRoot::OpenLoaded();
    const Keep<LevelData> only = level ? LevelOf(level) : nullptr;
    std::puts("level  moves played    won moves left");
    if (only) return PrintRow(only, rounds);
    for (int id = 1; const auto data = Game::Static->Levels->Get(id); ++id) PrintRow(data, rounds);
}

void LevelTrial::PrintCurves(int id, int rounds) {
    GameRoot::OpenLoaded();
    const Keep<LevelData> level = LevelOf(id);
    LevelWinRates rates;
    // A few beyond the most that a level grants, for the smoothing.
    LevelStart start{.moves = Game::Settings->MAX_MOVES_BY_LEVEL + LevelWinRateCurve::DEFAULT_MOVING_AVERAGE};
    for (int streak = 0; streak <= Game::Static->WinBonus->Max(); ++streak) {
        start.mouseBonus.clear();
        for (const ItemCount& bombs : Game::Static->WinBonus->GetItems(streak))
            start.mouseBonus.insert(start.mouseBonus.end(), static_cast<std::size_t>(bombs.Count),
                                    bombs.Item());
        for (const auto& [difficulty, skill] : playerClasses)
            for (const float simplification : simplifications) {
                GameBot::IQ = skill;
                start.simplification = simplification;
                LevelWinRateCurve curve = LevelWinRateCurve::FromBotStats(PlayRounds(*level, rounds, start));
                curve.MouseBonus = streak;
                curve.Difficulty = difficulty;
                rates.AddCurve(std::move(curve));
            }
    }
    rates.TrimCurves();
    std::puts(WriteJson(rates).c_str());
}
