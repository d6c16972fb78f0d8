#pragma once

#include "config/StaticCollection.h"
#include "config/events/MarathonFilters.h"
#include "config/items/ItemCount.h"

#include <vector>

/// An advert that the player can watch to multiply a reward.
struct MarathonAdvertOptions {
    int AdType = 0; ///< where the advert is offered: a `UserAdType`
    int Multiplier = 0;

    RECORD(MarathonAdvertOptions);
};

/// A reward that a daily chest can contain, if its filters admit the player.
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

/// The daily chests, of which the player opens one each day.
class MarathonChests : public StaticCollection<MarathonChest> {
public:
    using StaticCollection::StaticCollection;

    /// For each chest, the rewards that it can contain for this player.
    std::vector<std::vector<MarathonRewardFiltered>> GenerateRewards(BaseApiResponse& localData) const;
};
