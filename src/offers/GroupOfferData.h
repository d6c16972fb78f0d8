#pragma once

#include "engine/core/FieldTable.h"
#include "engine/core/OrderedMap.h"

#include <string>

/// Settings for the icon of an offer, such as its sort order.
struct GroupOfferData {
    bool HideFromPanel = false;
    bool IsGrouping = false;
    int SortId = 0;

    RECORD(GroupOfferData);
};

struct ServerGroupsOffers {
    OrderedMap<int, GroupOfferData> Offers, StoryOffers;
    OrderedMap<std::string, GroupOfferData> OfferTypes, GameTypes;

    RECORD(ServerGroupsOffers);
};

/// Finds the icon settings for an offer's number, or else for its type. The functions return null if there
/// are none.
class UserGroupsOffers {
public:
    void Update(const ServerGroupsOffers* server);

    const GroupOfferData* GetOfferGroup(int id, const std::string& type) const;
    const GroupOfferData* GetStoryOfferGroup(int id, const std::string& type) const;
    const GroupOfferData* GetGameOfferGroup(const std::string& type) const {
        return _groups.GameTypes.Find(type);
    }

private:
    ServerGroupsOffers _groups;
};
