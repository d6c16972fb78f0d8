#pragma once

#include "config/items/ItemCount.h"

#include <optional>

class LevelData;
struct ServerLevelData;

/// How far a player has come on the road of levels, and what was settled for the next attempt. Test runs and
/// league levels are started from one that is made for them.
class UserLevelData : public Counted {
public:
    UserLevelData();
    static Keep<UserLevelData> OfTestLevel(const LevelData& level, std::optional<int> moves,
                                           std::optional<float> simplification, std::optional<int> mouseBonus,
                                           int difficulty);
    /// Gives no stars.
    static Keep<UserLevelData> OfLeagueLevel(const LevelData& level, const UserLevelData& userData);

    void Update(const ServerLevelData* record);

    int LevelId = 0; ///< the next one to play; 0 until the first record
    Observable<int> LevelIdReactive{1};
    std::int64_t LevelPlayed = 0;
    Service<LevelData> Level;
    std::optional<ItemCount> Reward; ///< the stars for a win

    // --- The attempt ---

    std::optional<int> Moves;
    std::optional<int> NeedDifficulty;
    std::optional<float> Simplification;
    std::optional<int> MouseBonus; ///< for test levels only
    int TryCount = 0;
    int TryAgainSeenCount = 0;
    std::int64_t TimeStarted = 0;
    /// So that it can be reported when it was interrupted.
    bool NeedSaveStatsOnExit = true;

    // --- The section of levels, by which they are made easier or harder ---

    int EasyAttemptsCountInSection = 0, HardAttemptsCountInSection = 0;
    int EasyAddMinAttemptsInSection = 0, HardAddMinAttemptsInSection = 0;
    int EasyLevelIdInSection = 0, HardLevelIdInSection = 0;
};
