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

    Service<LevelData> Level; ///< a copy to play, in the answer to its start only; never written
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

    // --- The present section ---

    int EasyLevelIdInSection = 0;
    int HardLevelIdInSection = 0;
    int EasyAttemptsCountInSection = 0;
    int HardAttemptsCountInSection = 0;
    int EasyAddMinAttemptsInSection = 0;
    int HardAddMinAttemptsInSection = 0;
    int AllLevelIdInSection() const { return EasyLevelIdInSection + HardLevelIdInSection; }

    // --- How well the player does ---

    MaybeList<std::vector<float>> DeltaWinRates; ///< a list for each level
    int LevelsWinInCurrentSession = 0;
    std::int64_t TimeToResetLevelsWinCount = 0;
    int LevelsWinCountStreak = 0;
    int LevelsLooseCountStreak = 0;
    bool UseWR2 = false; ///< after many wins in a row the second table of floors counts

    float GetWinRateKoef(const BaseApiResponse& localData) const;
    void CheckTimeToResetLevelsWinCount(const BaseApiResponse& localData);
    void OnLevelWin(const BaseApiResponse& localData);
    void OnLevelLose();
    float GetMaxWinRate(const BaseApiResponse& localData) const;
    float GetMinWinRate(const BaseApiResponse& localData) const;

    RECORD(ServerLevelData);
};
