#pragma once

#include "config/StaticCollection.h"
#include "config/items/ItemCount.h"

#include <vector>

class Drop;

/// A quest: the player pays stars to renew an object in the café.
class LocationQuest : public StaticCollectionItem {
public:
    int NeedStars = 0;
    int ObjectId = 0; ///< the object in the location's scene
    int ObjectState = 0;
    int Sound = 0;

    /// The quests that must be finished before this one is open.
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

/// A part of the café, such as the kitchen, that the player rebuilds quest by quest.
class LocationData : public StaticCollectionItem {
public:
    std::vector<int> UnlockCardCollections;
    std::vector<ItemCount> ExtraReward;

    /// The location's quests in the order of the file. Null stands for a quest that the table of quests
    /// lacks.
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
