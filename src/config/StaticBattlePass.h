#pragma once

#include "config/ItemCount.h"
#include "engine/core/Counted.h"
#include "engine/core/OrderedMap.h"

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

class StaticBattlePass : public Counted {
public:
    using Map = OrderedMap<std::string, Keep<StaticBattlePassData>>;
    explicit StaticBattlePass(Map all = {})
        : All(std::move(all)) {}

    const Map All;

    StaticBattlePassData* GetByType(const std::string& type) const { return All.Get(type); }
};
