/*
 * Describes rewards as lists of chests that are told apart by a text id, and a collection that
 * finds the reward of a location.
 */
#pragma once

#include "config/StaticCollection.h"

#include <vector>

class Drop;
class LocationData;

class TimeRewardChest {
public:
    std::string Id;
    std::int64_t Time = 0;

    ::Drop* Drop() const;

    RECORD(TimeRewardChest);

private:
    int _dropId = 0;
};

/// The chests that a location gives again and again: an hourly and a daily one.
class TimeReward : public StaticCollectionItem {
public:
    static constexpr const char* HOURLY = "hourly";
    static constexpr const char* DAILY = "daily";

    std::vector<TimeRewardChest> Chests;

    LocationData* Location() const;
    // Null if `Chests` has no entry with this id, so callers must check the result.
    const TimeRewardChest* Hourly() const { return GetById(HOURLY); }
    const TimeRewardChest* Daily() const { return GetById(DAILY); }
    // The result points into `Chests`, so changing that vector can invalidate it.
    const TimeRewardChest* GetById(std::string_view id) const;

    RECORD(TimeReward);

private:
    int _locationId = 0;
};

class TimeRewards : public StaticCollection<TimeReward> {
public:
    using StaticCollection::StaticCollection;

    TimeReward* GetByLocation(int locationId) const;
};
