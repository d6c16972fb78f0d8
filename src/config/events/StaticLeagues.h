#pragma once

#include "config/StaticCollection.h"
#include "config/items/ItemCount.h"

#include <vector>

/// The rules of one type of league.
class ServerLeaguesData : public Counted {
public:
    std::string Id;
    OrderedMap<int, std::vector<ItemCount>> RewardsForPlace;
    /// For each round, the `LeagueWeight` of its level. After the last entry, the list starts again.
    std::vector<int> Rules;
    int LevelSettingsId = 0;

    RECORD(ServerLeaguesData);
};

class StaticLeagues : public StaticCollectionType<ServerLeaguesData> {
    using StaticCollectionType::StaticCollectionType;
};

/// The rewards of one type of cup.
class ServerCupsData : public Counted {
public:
    std::string Id;
    OrderedMap<int, std::vector<ItemCount>> Rewards; ///< keys: the player's rank in the cup

    RECORD(ServerCupsData);
};

class StaticCups : public StaticCollectionType<ServerCupsData> {
    using StaticCollectionType::StaticCollectionType;
};
