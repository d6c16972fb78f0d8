#pragma once

#include "config/ItemCount.h"
#include "engine/core/Counted.h"
#include "engine/core/OrderedMap.h"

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

class StaticLeagues : public Counted {
public:
    using Map = OrderedMap<std::string, Keep<ServerLeaguesData>>;
    explicit StaticLeagues(Map all = {})
        : All(std::move(all)) {}

    const Map All;

    ServerLeaguesData* GetByType(const std::string& type) const { return All.Get(type); }
};

/// The rewards of one type of cup.
class ServerCupsData : public Counted {
public:
    std::string Id;
    OrderedMap<int, std::vector<ItemCount>> Rewards; ///< by place

    RECORD(ServerCupsData);
};

class StaticCups : public Counted {
public:
    using Map = OrderedMap<std::string, Keep<ServerCupsData>>;
    explicit StaticCups(Map all = {})
        : All(std::move(all)) {}

    const Map All;

    ServerCupsData* GetByType(const std::string& type) const { return All.Get(type); }
};
