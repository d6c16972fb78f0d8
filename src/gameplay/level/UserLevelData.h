#pragma once

#include "config/items/ItemCount.h"

#include <optional>

class LevelData;
struct ServerLevelData;

/// The player's next level, and the values of an attempt at it, such as the number of moves. Test levels and
/// league levels have an object of their own.
class UserLevelData : public Counted {
public:
    UserLevelData();
    static Keep<UserLevelData> OfTestLevel(const LevelData& level, std::optional<int> moves,
                                           std::optional<float> simplification, std::optional<int> mouseBonus,
                                           int difficulty);
    /// Creates the data for a level of the league. Such a level gives no stars.
    static Keep<UserLevelData> OfLeagueLevel(const LevelData& level, const UserLevelData& userData);

    void Update(const ServerLevelData* record);

    int LevelId = 0; ///< the next level to play, or 0 if it isn't known
    Observable<int> LevelIdReactive{1};
    std::int64_t LevelPlayed = 0;
    Service<LevelData> Level;
    std::optional<ItemCount> Reward; ///< stars for winning an ordinary level

    // --- The attempt ---

    std::optional<int> Moves;
    std::optional<int> NeedDifficulty;
    std::optional<float> Simplification;
    std::optional<int> MouseBonus; ///< progress of the winning streak, set only by `OfTestLevel`
    int TryCount = 0;
    int TryAgainSeenCount = 0;
    std::int64_t TimeStarted = 0;
    /// True if the attempt is saved during play, so that it can be reported after an interruption.
    bool NeedSaveStatsOnExit = true;

    // --- Counters of the present section of levels, by which levels are made easier or harder ---

    int EasyAttemptsCountInSection = 0, HardAttemptsCountInSection = 0;
    int EasyAddMinAttemptsInSection = 0, HardAddMinAttemptsInSection = 0;
    int EasyLevelIdInSection = 0, HardLevelIdInSection = 0;
};
