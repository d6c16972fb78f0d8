#pragma once

#include "core/Service.h"
#include "engine/core/FieldTable.h"
#include "engine/core/Maybe.h"

#include <optional>

class LevelData;
struct BaseApiResponse;

/// How far the player has come, the attempt that is running, and the counters by which levels are made easier
/// or harder.
struct ServerLevelData {
    int LevelId = 0;
    std::int64_t LevelPlayed = 0;
    std::int64_t WinLevelTime = 0;
    std::int64_t LevelPlayedCorrected() const { return std::max<std::int64_t>(LevelPlayed, LevelId); }

    // --- The present level ---

    /// The level to play. Only the answer to the start of a level has it, and it is never written as JSON.
    Service<LevelData> Level;
    int TryCount = 0;
    int TryAgainSeenCount = 0;
    bool Started = false;
    std::int64_t TimeStarted = 0;
    std::optional<int> Moves;
    std::optional<int> LastDifficulty;
    std::optional<int> MovesLevelId; ///< the level that Moves and LastDifficulty were chosen for
    std::optional<float> Simplification;
    float OutWinRate = 0;
    float NeedWinRate = 0;

    // --- The present section, which is a run of levels: see WinRateSectionData ---

    int EasyLevelIdInSection = 0;
    int HardLevelIdInSection = 0;
    int EasyAttemptsCountInSection = 0;
    int HardAttemptsCountInSection = 0;
    int EasyAddMinAttemptsInSection = 0;
    int HardAddMinAttemptsInSection = 0;
    int AllLevelIdInSection() const { return EasyLevelIdInSection + HardLevelIdInSection; }

    // --- How well the player does ---

    /// A list for each of the last levels. For each attempt it has the expected win rate, minus 1 if the
    /// player won.
    MaybeList<std::vector<float>> DeltaWinRates;
    int LevelsWinInCurrentSession = 0;
    std::int64_t TimeToResetLevelsWinCount = 0;
    int LevelsWinCountStreak = 0;
    int LevelsLooseCountStreak = 0;
    /// Set by many wins in a row, and cleared by losses. If true, `LevelProb::MinWinRate2` replaces
    /// `MinWinRate`.
    bool UseWR2 = false;

    float GetWinRateKoef(const BaseApiResponse& localData) const;
    void CheckTimeToResetLevelsWinCount(const BaseApiResponse& localData);
    void OnLevelWin(const BaseApiResponse& localData);
    void OnLevelLose();
    float GetMaxWinRate(const BaseApiResponse& localData) const;
    float GetMinWinRate(const BaseApiResponse& localData) const;

    RECORD(ServerLevelData);
};
