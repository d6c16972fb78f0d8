/*
 * Finds the timed chests of a location and what they drop. The records keep only numbers, which
 * are resolved through StaticData at each call.
 */
#include "config/events/TimeReward.h"

#include "config/StaticData.h"
#include "config/items/Drops.h"
#include "config/progress/Locations.h"

RECORD_FIELDS(TimeRewardChest, KEY("id", Id), KEY("drop", _dropId), KEY("time", Time));
RECORD_FIELDS_FROM(TimeReward, StaticCollectionItem, KEY("location", _locationId), KEY("reward", Chests));

Drop* TimeRewardChest::Drop() const {
    return StaticData::Find(&StaticData::Drops, _dropId);
}

LocationData* TimeReward::Location() const {
    return StaticData::Find(&StaticData::Locations, _locationId);
}
const TimeRewardChest* TimeReward::GetById(std::string_view id) const {
    for (const TimeRewardChest& chest : Chests)
        if (chest.Id == id) return &chest;
    return nullptr;
}

TimeReward* TimeRewards::GetByLocation(int locationId) const {
    // A reward whose location can't be found is skipped. If two rewards name the same location,
    // the first one in the collection is returned.
    for (const auto& [id, reward] : All)
        if (const LocationData* location = reward->Location(); location && location->Id == locationId)
            return reward;
    return nullptr;
}
