#pragma once

#include "config/StaticCollection.h"
#include "config/items/ItemCount.h"

#include <vector>

struct StaticBattlePassCommunityData {
    std::vector<ItemCount> Rewards; ///< gift that each team-mate of the pass's buyer can take

    RECORD(StaticBattlePassCommunityData);
};

/// The steps of one type of pass, with the free rewards and those for players who have paid (`Premium`).
class StaticBattlePassData : public Counted {
public:
    int MaxIndex = 0;
    int RewardsCount() const { return MaxIndex + 1; }
    std::vector<int> Thresholds; ///< points that each step takes
    std::vector<std::vector<ItemCount>> RewardRegular;
    std::vector<int> IconsRegular;
    std::vector<std::vector<ItemCount>> RewardPremium;
    std::vector<int> IconsPremium;
    std::vector<int> CashboxThresholds;
    std::vector<std::vector<ItemCount>> CashboxRewards;
    StaticBattlePassCommunityData Community;
    /// Seconds until the window that sells the pass may open by itself again.
    std::int64_t OpenWindowInterval = 0;

    RECORD(StaticBattlePassData);
};

class StaticBattlePass : public StaticCollectionType<StaticBattlePassData> {
    using StaticCollectionType::StaticCollectionType;
};
