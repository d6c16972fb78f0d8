#pragma once

#include "core/UpCall.h"
#include "engine/core/FieldTable.h"

#include <span>
#include <vector>

class GameStats;

/// The players for whom a win-rate curve was measured: average ones (MEDIUM), weak ones (EASY) or good ones
/// (HARD).
enum class LevelCurveDifficulty : std::int32_t { MEDIUM = 0, EASY = 1, HARD = 2 };
ENUM_NAMES(LevelCurveDifficulty, ENUM_NAME(MEDIUM), ENUM_NAME(EASY), ENUM_NAME(HARD));

/// A level's win rate (the share of attempts that are won) for each number of moves that the player may get.
/// Each curve was measured for one simplification, one mouse bonus and one kind of players.
class LevelWinRateCurve {
public:
    RECORD(LevelWinRateCurve);

    float Simplification = 0;
    int PlayCount = 0;
    int MouseBonus = 0;
    LevelCurveDifficulty Difficulty = LevelCurveDifficulty::MEDIUM;
    std::vector<float> WinRatesByMoves;

    static constexpr int DEFAULT_MOVING_AVERAGE = 2;

    /// Computes a smoothed win-rate curve from a number of attempts that the bot has played.
    static inline ModelCall<LevelWinRateCurve(std::span<const Keep<GameStats>> games)> FromBotStats;
    /// Smooths the curve: each value becomes the average of all values up to `averageInterval` moves away.
    /// The curve gets `averageInterval` more entries.
    void AddMovingAverage(int averageInterval);
    void SetCurveByExternalValues(std::vector<float> values);
    /// Sets the curve from values that begin with the win rate for one move. The entry for no moves gets the
    /// same value.
    void SetCurveByExternalValuesShifted(std::vector<float> values);

    /// The win rate for this number of moves. Beyond the curve's end this is its last value; for an empty
    /// curve it is 0.
    float GetWinRateByMoves(int moves) const;
    /// Finds the number of moves, from `minMoves` on, whose win rate comes closest to `winRate`. Returns at
    /// most `maxMoves`, and stores the closest win rate in `outWinRate`. Skips entries of 0, such as those
    /// that `TrimCurves` leaves.
    ///
    /// Other rules hold for a curve that has no more than `minMoves` entries.
    int GetMovesByWinRate(float winRate, float& outWinRate, int minMoves, int maxMoves) const;
};

/// A level's win-rate curves from an external table. `Values` begins with the curves without a mouse bonus,
/// one for each simplification. Those with the first bonus follow, and so on.
struct LevelWinRateExternalData {
    int LevelId = 0;
    std::vector<std::vector<float>> Values;

    RECORD(LevelWinRateExternalData);
};

struct LevelsWinRateExternalData {
    std::vector<LevelWinRateExternalData> Winrates;

    RECORD(LevelsWinRateExternalData);
};

/// All win-rate curves of a level. They are used to choose how many moves the player gets, and how much the
/// level is simplified. `GetWinRate`, `GetMovesByWinRate` and `GetSimplificationByMoves` throw
/// std::runtime_error if the curves that they need are missing.
class LevelWinRates {
public:
    RECORD(LevelWinRates);

    std::vector<LevelWinRateCurve> Curves;
    /// The curves that were measured with a mouse bonus, or for weak or good players.
    std::vector<LevelWinRateCurve> MouseDifficultyCurves;
    std::vector<int> MovesSpent;

    /// Finds the curves to use for this mouse bonus and this kind of players. The curves can have been
    /// measured with another bonus. With `needRegularIfNoMouse`, returns `Curves` if `MouseDifficultyCurves`
    /// is empty.
    std::vector<const LevelWinRateCurve*>
    GetCurvesWithMouseAndDifficulty(int bonus, LevelCurveDifficulty difficulty,
                                    bool needRegularIfNoMouse = true) const;
    /// Finds a curve with exactly this mouse bonus and simplification, or returns null.
    LevelWinRateCurve* GetCurveWithMouseBonusAndSimplification(int mouseBonus, int simplification);

    float GetWinRate(float simplification, int moves, int mouseBonus, LevelCurveDifficulty difficulty) const;
    int GetMovesByWinRate(float winRate, float& outWinRate, int simplification, int mouseBonus, int minMoves,
                          int maxMoves, LevelCurveDifficulty difficulty) const;
    float GetSimplificationByMoves(float winRate, int moves, int mouseBonus, LevelCurveDifficulty difficulty,
                                   float& outWinRate) const;

    // --- Functions for tools that measure levels ---

    /// Adds a curve. If one was already measured for the same conditions, the new curve replaces it.
    void AddCurve(LevelWinRateCurve curve);
    void ClearCurves();
    /// Thins out the curves by setting many win rates to 0. `WINRATE_CURVES_STEPS` decides which are kept.
    void TrimCurves();
    void SaveMovesFromBosStats(std::span<const Keep<GameStats>> games) { MovesSpent = MovesOf(games); }
    static inline ModelCall<std::vector<int>(std::span<const Keep<GameStats>> games)> MovesOf;
    void UpdateByExternalData(int fromMouse, int toMouse, int fromSimple, int toSimple,
                              const LevelWinRateExternalData& externalData);
};
