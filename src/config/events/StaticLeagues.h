#pragma once

#include "config/StaticCollection.h"
#include "config/items/ItemCount.h"

#include <vector>

/// The rules of one type of league.
class ServerLeaguesData : public Counted {
public:
    std::string Id;
    OrderedMap<int, std::vector<ItemCount>> RewardsForPlace;
    std::vector<int> Rules; ///< the weight of the level to play, round by round, and again from the beginning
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
    OrderedMap<int, std::vector<ItemCount>> Rewards; ///< by place

    RECORD(ServerCupsData);
};

class StaticCups : public StaticCollectionType<ServerCupsData> {
    using StaticCollectionType::StaticCollectionType;
};
