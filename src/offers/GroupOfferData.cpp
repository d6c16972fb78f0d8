/*
 * Reads the icon settings of offers from the server's record and looks them up by number first,
 * then by type. The pointers it returns point into `_groups`, so they mustn't be kept across an
 * `Update`.
 */
#include "offers/GroupOfferData.h"

RECORD_FIELDS(GroupOfferData, KEY("hide_icon", HideFromPanel), KEY("grouping", IsGrouping),
              KEY("sort", SortId));
RECORD_FIELDS(ServerGroupsOffers, KEY("offer", Offers), KEY("story_offer", StoryOffers),
              KEY("type", OfferTypes), KEY("game", GameTypes));

void UserGroupsOffers::Update(const ServerGroupsOffers* server) {
    // A new record replaces all groups and isn't merged with them; null keeps the old ones.
    if (server) _groups = *server;
}

const GroupOfferData* UserGroupsOffers::GetOfferGroup(int id, const std::string& type) const {
    return _groups.Offers.Has(id) ? _groups.Offers.Find(id) : _groups.OfferTypes.Find(type);
}

const GroupOfferData* UserGroupsOffers::GetStoryOfferGroup(int id, const std::string& type) const {
    return _groups.StoryOffers.Has(id) ? _groups.StoryOffers.Find(id) : _groups.OfferTypes.Find(type);
}
