/*
 * Measures with a bot how hard levels are, and prints the results to standard output. `Run` and
 * `PrintCurves` both rest on `PlayRounds`, which plays whole games in the running engine, one
 * after the other. The moves and the simplification of a game travel in a `LevelStart`: `Run`
 * takes them from `DealtTries`, which loses a level three times on a `ThrowAwayDevice`, while
 * `PrintCurves` sets them itself. The bot's skill isn't part of `LevelStart`; it is set through
 * static members of `GameBot` before the games begin. `CheckAll` plays nothing.
 */
#include "app/LevelTrial.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/levels/LevelsData.h"
#include "config/progress/StaticWinBonus.h"
#include "core/Game.h"
#include "devtools/hand/ThrowAwayDevice.h"
#include "devtools/levels/LevelSlips.h"
#include "devtools/levels/LevelValidator.h"
#include "engine/core/Random.h"
#include "engine/data/Records.h"
#include "engine/time/Engine.h"
#include "flow/GameRoot.h"
#include "foundation/Format.h"
#include "gameplay/bot/GameBot.h"
#include "gameplay/level/UserLevelData.h"
#include "net/operations/LevelOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"

#include <algorithm>
#include <cstdio>

namespace {
/// The values of `GameBot::IQ` with which the bot plays like weak, average and good players.
constexpr std::pair<LevelCurveDifficulty, float> playerClasses[] = {{LevelCurveDifficulty::EASY, 0.5f},
                                                                    {LevelCurveDifficulty::MEDIUM, 0.7f},
                                                                    {LevelCurveDifficulty::HARD, 0.9f}};
// With the three player classes, these make nine curves for each stage of the mouse bonus.
constexpr float simplifications[] = {1, 2, 3};

/// Lets the bot play a level `rounds` times, frame by frame, as a player would. A headless board would be
/// faster, but games can end differently there.
std::vector<Keep<GameStats>> PlayRounds(const LevelData& original, int rounds, const LevelStart& start) {
    GameBot::timeScale = 1;
    std::vector<Keep<GameStats>> games;
    for (int round = 1; round <= rounds; ++round) {
        // The seed is the round's number, so round 5 starts from the same seed in every trial, and
        // two starts are compared under equal luck.
        Random::Seed(static_cast<std::uint64_t>(round));
        // Each round gets its own copy, so that changes which a game makes to its level can't
        // reach the next round.
        const auto run = GameBot::Play(original.Clone(), start);
        while (run.IsPending()) Engine::Frame();
        games.push_back(run.Get());
    }
    return games;
}

// Turns the null that `Get` returns for an unknown level into an exception, so callers can use the
// result unchecked.
Keep<LevelData> LevelOf(int id) {
    const Keep<LevelData> level = Game::Static->Levels->Get(id);
    if (!level) throw std::runtime_error(Format("There is no level {}", id));
    return level;
}

// `rounds` must be at least 1, because it is a divisor. The percentage is rounded down: 2 wins of
// 3 give 66%.
void PrintTry(const LevelData& level, int rounds, const LevelStart& start) {
    std::vector<int> movesLeft;
    for (const auto& game : PlayRounds(level, rounds, start))
        if (game->Result == GameResult::WIN) movesLeft.push_back(game->MovesOnEnd);
    std::ranges::sort(movesLeft);
    const std::size_t won = movesLeft.size();
    // The last column is the median of the moves left in won games. For an even number it takes
    // the upper of the middle two: 1, 3, 4, 8 gives 4. Without a win there is no median, hence the
    // dash.
    std::printf(" %6d %5zu%% %5s", start.moves.value_or(level.Move),
                won * 100 / static_cast<std::size_t>(rounds),
                won ? std::to_string(movesLeft[won / 2]).c_str() : "-");
}

/// The moves and the simplification that the game gives a player at the first three tries of a level. The
/// player loses each of them.
std::vector<LevelStart> DealtTries(int level) {
    constexpr int tries = 3;
    ThrowAwayDevice device;
    device.SkipTo(level);
    device.Load();
    std::vector<LevelStart> dealt;
    while (dealt.size() < tries) {
        SendAndApply(LevelStartOperation(level, 0, LevelCurveDifficulty::MEDIUM, {}, false)).Get();
        // The empty `LevelStart` prescribes nothing, so the moves and the simplification follow
        // from the user's level data.
        const auto stats = Make<GameStats>(Game::User->LevelData.Get(), LevelStart{});
        dealt.push_back({.moves = stats->StartMovesCount(), .simplification = stats->Simplification});
        stats->Result = GameResult::LOSE;
        // The loss has to be applied before the next pass, because what is dealt there depends on
        // the tries lost so far.
        SendAndApply(stats->ToOperation()).Get();
    }
    return dealt;
}

void PrintRow(int level, int rounds) {
    const std::vector<LevelStart> dealt = DealtTries(level);
    // Comes after `DealtTries`, whose temporary device is gone by now, so the games run in a
    // freshly opened game.
    GameRoot::OpenLoaded();
    std::printf("%5d", level);
    for (const LevelStart& start : {dealt.front(), dealt.back()}) PrintTry(*LevelOf(level), rounds, start);
    std::puts("");
    // Shows each row as soon as it is measured, even if the output goes into a pipe.
    std::fflush(stdout);
}
} // namespace

void LevelTrial::Run(int level, int rounds, std::string_view player) {
    // Comes first, so that a misspelt name fails before the game is opened.
    if (!GameBot::PlayLike(player))
        throw std::runtime_error(Format("Nobody plays \"{}\": careless, casual, good or sharp", player));
    GameRoot::OpenLoaded();
    // Looking up a given level here makes an unknown number fail before the heading is printed.
    const int last = level ? LevelOf(level)->Id : static_cast<int>(Game::Static->Levels->Count());
    std::puts("level  moves    won  left  moves    won  left (first try, third try)");
    for (int id = level ? level : 1; id <= last; ++id) PrintRow(id, rounds);
}

void LevelTrial::CheckAll() {
    ThrowAwayDevice device;
    device.Load();
    std::string faults;
    // Stops at the first number without a level, so levels must be numbered from 1 without gaps.
    for (int id = 1; const auto level = Game::Static->Levels->Get(id); ++id) {
        for (const std::string& slip : LevelSlips::Find(*level)) faults += Format("[{}] {}\n", id, slip);
        for (const std::string& fault : LevelValidator::Check(*level, false)) faults += fault + "\n";
    }
    if (!faults.empty()) throw std::runtime_error(faults + "Mend these levels first.");
    std::puts("Nothing is wrong with the levels.");
}

void LevelTrial::PrintCurves(int id, int rounds) {
    GameRoot::OpenLoaded();
    const Keep<LevelData> level = LevelOf(id);
    LevelWinRates rates;
    // The smoothing of a curve also needs the results for a few more moves than MAX_MOVES_BY_LEVEL.
    LevelStart start{.moves = Game::Settings->MAX_MOVES_BY_LEVEL + LevelWinRateCurve::DEFAULT_MOVING_AVERAGE};
    // `start` is reused for all stages, so the bonus of the previous one is cleared first. An item
    // with a count of 2 is then entered twice.
    for (int streak = 0; streak <= Game::Static->WinBonus->Max(); ++streak) {
        start.mouseBonus.clear();
        for (const ItemCount& bombs : Game::Static->WinBonus->GetItems(streak))
            start.mouseBonus.insert(start.mouseBonus.end(), static_cast<std::size_t>(bombs.Count),
                                    bombs.Item());
        for (const auto& [difficulty, skill] : playerClasses)
            for (const float simplification : simplifications) {
                // Static, so it stays in force until the next assignment and must be set before
                // `PlayRounds`.
                GameBot::IQ = skill;
                start.simplification = simplification;
                LevelWinRateCurve curve = LevelWinRateCurve::FromBotStats(PlayRounds(*level, rounds, start));
                curve.MouseBonus = streak;
                curve.Difficulty = difficulty;
                rates.AddCurve(std::move(curve));
            }
    }
    // Needs the complete set of curves, so it follows the loops.
    rates.TrimCurves();
    std::puts(WriteJson(rates).c_str());
}
