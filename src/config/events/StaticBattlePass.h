#pragma once

#include "config/StaticCollection.h"
#include "config/items/ItemCount.h"

#include <vector>

struct StaticBattlePassCommunityData {
    std::vector<ItemCount> Rewards; ///< for the team of whoever buys the pass

    RECORD(StaticBattlePassCommunityData);
};

/// The steps of one type of pass, with the rewards of its free and its premium track.
class StaticBattlePassData : public Counted {
public:
    int MaxIndex = 0;
    int RewardsCount() const { return MaxIndex + 1; }
    std::vector<int> Thresholds; ///< points for each step
    std::vector<std::vector<ItemCount>> RewardRegular;
    std::vector<int> IconsRegular;
    std::vector<std::vector<ItemCount>> RewardPremium;
    std::vector<int> IconsPremium;
    std::vector<int> CashboxThresholds;
    std::vector<std::vector<ItemCount>> CashboxRewards;
    StaticBattlePassCommunityData Community;
    std::int64_t OpenWindowInterval = 0; ///< seconds between two openings by itself

    RECORD(StaticBattlePassData);
};

class StaticBattlePass : public StaticCollectionType<StaticBattlePassData> {
    using StaticCollectionType::StaticCollectionType;
};
