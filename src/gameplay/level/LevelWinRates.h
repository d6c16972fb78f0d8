#pragma once

#include "engine/core/FieldTable.h"

#include <vector>

/// How well a player does in a level, from bad to good luck with its settings.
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
};

class LevelWinRates {
public:
    RECORD(LevelWinRates);

    std::vector<LevelWinRateCurve> Curves;
    /// Those with a bonus at the start or a difficulty other than medium.
    std::vector<LevelWinRateCurve> MouseDifficultyCurves;
    std::vector<int> MovesSpent;
};
