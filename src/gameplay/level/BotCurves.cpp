/*
 * Hands two functions to Answer during static initialization, each of which turns a list of
 * finished attempts into figures for a level.
 */
#include "config/levels/LevelWinRates.h"
#include "gameplay/level/GameStats.h"

// Calculates a level's win rates from attempts of the bot, and lists how many moves each attempt took.

using Games = std::span<const Keep<GameStats>>;

static const bool curvesKnown = LevelWinRateCurve::FromBotStats.Answer([](Games games) {
    LevelWinRateCurve curve;
    if (games.empty()) return curve;
    // The settings are read from the first attempt only, so all attempts in the list should share
    // them.
    const GameStats& first = *games.front();
    curve.Simplification = first.Simplification;
    curve.MouseBonus = std::max(0, static_cast<int>(first.MouseBonus.size()) - 1);
    curve.Difficulty = first.CurveDifficulty;

    // One slot for zero moves exists from the start, so the curve has an entry even without a win.
    std::vector<int> winsByMoves(1);
    for (const Keep<GameStats>& game : games) {
        if (game->Result != GameResult::WIN) continue;
        const auto moves = static_cast<std::size_t>(std::max(0, game->MovesSpent()));
        winsByMoves.resize(std::max(winsByMoves.size(), moves + 1));
        ++winsByMoves[moves];
    }
    // The rates are cumulative, and losses count in the divisor. Four games with wins after 1, 1
    // and 3 moves give 0, 0.5, 0.5 and 0.75.
    for (const int wins : winsByMoves) {
        curve.PlayCount += wins;
        curve.WinRatesByMoves.push_back(static_cast<float>(curve.PlayCount) /
                                        static_cast<float>(games.size()));
    }
    curve.AddMovingAverage(LevelWinRateCurve::DEFAULT_MOVING_AVERAGE);
    return curve;
});

static const bool movesKnown = LevelWinRates::MovesOf.Answer([](Games games) {
    std::vector<int> moves;
    for (const Keep<GameStats>& game : games) moves.push_back(game->MovesSpent());
    return moves;
});
