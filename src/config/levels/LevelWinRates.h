#pragma once

#include "core/UpCall.h"
#include "engine/core/FieldTable.h"

#include <span>
#include <vector>

class GameStats;

/// For which players a curve was measured: ordinary ones, those who need it easy, and good ones.
enum class LevelCurveDifficulty : std::int32_t { MEDIUM = 0, EASY = 1, HARD = 2 };
ENUM_NAMES(LevelCurveDifficulty, ENUM_NAME(MEDIUM), ENUM_NAME(EASY), ENUM_NAME(HARD));

/// The share of games won by the number of moves that a level grants, as measured for one degree of
/// simplification, one bonus at the start and one difficulty.
class LevelWinRateCurve {
public:
    RECORD(LevelWinRateCurve);

    float Simplification = 0;
    int PlayCount = 0;
    int MouseBonus = 0;
    LevelCurveDifficulty Difficulty = LevelCurveDifficulty::MEDIUM;
    std::vector<float> WinRatesByMoves;

    static constexpr int DEFAULT_MOVING_AVERAGE = 2;

    /// From the games of one run of the bot, smoothed.
    static inline ModelCall<LevelWinRateCurve(std::span<const Keep<GameStats>> games)> FromBotStats;
    /// Grows by so many entries, so that the last value is still reached.
    void AddMovingAverage(int averageInterval);
    void SetCurveByExternalValues(std::vector<float> values);
    /// For values that begin with one move, not with none.
    void SetCurveByExternalValuesShifted(std::vector<float> values);

    /// Beyond its end a curve stays level; one without entries is 0.
    float GetWinRateByMoves(int moves) const;
    /// The fewest moves that come closest. Entries of 0 are passed over: that is how curves are trimmed.
    int GetMovesByWinRate(float winRate, float& outWinRate, int minMoves, int maxMoves) const;
};

/// One level's curves as they come from a table outside the game, bonus by bonus and in each by
/// simplification.
struct LevelWinRateExternalData {
    int LevelId = 0;
    std::vector<std::vector<float>> Values;

    RECORD(LevelWinRateExternalData);
};

struct LevelsWinRateExternalData {
    std::vector<LevelWinRateExternalData> Winrates;

    RECORD(LevelsWinRateExternalData);
};

/// All curves of a level. A level is made as hard as it should be in two steps: the moves that come closest
/// to the wanted share of wins, then the simplification that reaches it exactly. Look-ups throw
/// std::runtime_error when the curves that they need are missing.
class LevelWinRates {
public:
    RECORD(LevelWinRates);

    std::vector<LevelWinRateCurve> Curves;
    /// Those with a bonus at the start or a difficulty other than medium.
    std::vector<LevelWinRateCurve> MouseDifficultyCurves;
    std::vector<int> MovesSpent;

    /// By simplification. Of the bonuses that were measured, the nearest one counts.
    std::vector<const LevelWinRateCurve*>
    GetCurvesWithMouseAndDifficulty(int bonus, LevelCurveDifficulty difficulty,
                                    bool needRegularIfNoMouse = true) const;
    /// Null if there is none.
    LevelWinRateCurve* GetCurveWithMouseBonusAndSimplification(int mouseBonus, int simplification);

    float GetWinRate(float simplification, int moves, int mouseBonus, LevelCurveDifficulty difficulty) const;
    int GetMovesByWinRate(float winRate, float& outWinRate, int simplification, int mouseBonus, int minMoves,
                          int maxMoves, LevelCurveDifficulty difficulty) const;
    float GetSimplificationByMoves(float winRate, int moves, int mouseBonus, LevelCurveDifficulty difficulty,
                                   float& outWinRate) const;

    // --- For the makers of levels ---

    /// Replaces the one that was measured under the same conditions.
    void AddCurve(LevelWinRateCurve curve);
    void ClearCurves();
    /// Leaves only the numbers of moves that come closest to the steps of the settings.
    void TrimCurves();
    void SaveMovesFromBosStats(std::span<const Keep<GameStats>> games) { MovesSpent = MovesOf(games); }
    static inline ModelCall<std::vector<int>(std::span<const Keep<GameStats>> games)> MovesOf;
    void UpdateByExternalData(int fromMouse, int toMouse, int fromSimple, int toSimple,
                              const LevelWinRateExternalData& externalData);
};
