#pragma once

#include "config/StaticCollection.h"
#include "config/items/ItemCount.h"

#include <vector>

class Drop;

/// Something that the player restores for stars.
class LocationQuest : public StaticCollectionItem {
public:
    int NeedStars = 0;
    int ObjectId = 0; ///< of the place's scene
    int ObjectState = 0;
    int Sound = 0;

    /// What must be done before.
    std::vector<LocationQuest*> PrevQuests() const;
    std::string Name() const;
    std::string IconName(int locationId) const;
    std::string IconPath(int locationId) const;

    RECORD(LocationQuest);

private:
    std::vector<int> _prevQuestsIds;
};

class LocationQuests : public StaticCollection<LocationQuest> {
    using StaticCollection::StaticCollection;
};

/// A place that the player restores quest by quest.
class LocationData : public StaticCollectionItem {
public:
    std::vector<int> UnlockCardCollections;
    std::vector<ItemCount> ExtraReward;

    /// In the order of the place; null for a quest that doesn't exist.
    std::vector<LocationQuest*> Quests() const;
    Drop* DropOnFinish() const;
    std::string Name() const;

    RECORD(LocationData);

private:
    std::vector<int> _questsIds;
    int _dropOnFinish = 0;
};

class Locations : public StaticCollection<LocationData> {
    using StaticCollection::StaticCollection;
};
