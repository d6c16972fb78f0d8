#pragma once

#include "config/StaticCollection.h"
#include "config/events/MarathonFilters.h"
#include "config/items/ItemCount.h"

#include <vector>

/// An advert that multiplies a reward.
struct MarathonAdvertOptions {
    int AdType = 0; ///< the place in the game that shows it
    int Multiplier = 0;

    RECORD(MarathonAdvertOptions);
};

/// A reward that may be in a chest, if it suits the player.
struct MarathonRewardFiltered {
    std::optional<MarathonFilters> Filters;
    int Weight = 0;
    std::vector<ItemCount> Reward;
    MarathonAdvertOptions AdvertOptions;

    std::string ToString() const;
    RECORD(MarathonRewardFiltered);
};

class MarathonChest : public StaticCollectionItem {
public:
    std::vector<MarathonRewardFiltered> Rewards;

    std::vector<MarathonRewardFiltered> GetAllFiltered(BaseApiResponse& localData) const;

    RECORD(MarathonChest);
};

/// The chests that the player chooses from every day.
class MarathonChests : public StaticCollection<MarathonChest> {
public:
    using StaticCollection::StaticCollection;

    /// For each chest what may be in it; whoever fills the chests picks by weight.
    std::vector<std::vector<MarathonRewardFiltered>> GenerateRewards(BaseApiResponse& localData) const;
};
