/*
 * Ties the records of quests and locations to their keys in the configuration and resolves what
 * they refer to. The records hold plain ids; each call looks them up in StaticData anew, so
 * nothing here keeps pointers between calls. Display names and icon names are built from ids as
 * well.
 */
#include "config/progress/Locations.h"

#include "config/StaticData.h"
#include "config/items/Drops.h"
#include "core/Game.h"

RECORD_FIELDS_FROM(LocationQuest, StaticCollectionItem, KEY("stars", NeedStars),
                   KEY("prev", _prevQuestsIds).OmitNull(), KEY("object", ObjectId), KEY("state", ObjectState),
                   KEY("sound", Sound));
RECORD_FIELDS_FROM(LocationData, StaticCollectionItem, KEY("quests", _questsIds), KEY("rwrd", _dropOnFinish),
                   KEY("unlock_card_colls", UnlockCardCollections).OmitNull(),
                   KEY("extra_rwrd", ExtraReward).OmitNull());

namespace {
std::vector<LocationQuest*> Find(const std::vector<int>& ids) {
    std::vector<LocationQuest*> quests;
    // An id that the table lacks still takes its place as a null pointer, so positions match those
    // in `ids` and callers must check each pointer.
    for (const int id : ids) quests.push_back(StaticData::Find(&StaticData::Quests, id));
    return quests;
}
} // namespace

std::vector<LocationQuest*> LocationQuest::PrevQuests() const {
    return Find(_prevQuestsIds);
}
std::string LocationQuest::Name() const {
    return Game::Localize("quest_" + std::to_string(Id));
}
// Location 2, object 5 and state 1 give "quest_2_5_1". The quest's own Id plays no part.
std::string LocationQuest::IconName(int locationId) const {
    return "quest_" + std::to_string(locationId) + "_" + std::to_string(ObjectId) + "_" +
           std::to_string(ObjectState);
}
std::string LocationQuest::IconPath(int locationId) const {
    return "img/quests/" + IconName(locationId);
}

std::vector<LocationQuest*> LocationData::Quests() const {
    return Find(_questsIds);
}
Drop* LocationData::DropOnFinish() const {
    return StaticData::Find(&StaticData::Drops, _dropOnFinish);
}
std::string LocationData::Name() const {
    return Game::Localize("location_" + std::to_string(Id));
}
