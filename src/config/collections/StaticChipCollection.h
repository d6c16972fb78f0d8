#pragma once

#include "config/items/ItemCount.h"

#include <vector>

/// One step of crafting: the player turns `In` into `Out`, for example three pieces of a bomb into a better
/// bomb.
class ChipCollectionCraftItem {
public:
    ItemCount In;
    ItemCount Out;
    int JokerItemId = 0; ///< item that can replace any of the pieces in `In`

    /// The item that the player gets by using `Out`, such as half an hour with better bombs.
    Item* ItemOnUse() const;

    RECORD(ChipCollectionCraftItem);

private:
    int _itemOnUseId = 0;
};

/// The crafting steps for one kind of bomb, which `ChipType` names.
struct StaticChipCollection {
    int ChipType = 0;
    std::vector<ChipCollectionCraftItem> CraftCollection;

    RECORD(StaticChipCollection);
};
