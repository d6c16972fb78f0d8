#pragma once

#include "config/items/ItemCount.h"

#include <vector>

/// One step of making something better out of collected pieces.
class ChipCollectionCraftItem {
public:
    ItemCount In;
    ItemCount Out;
    int JokerItemId = 0; ///< stands in for any of the pieces

    /// What the player gets for using what was made.
    Item* ItemOnUse() const;

    RECORD(ChipCollectionCraftItem);

private:
    int _itemOnUseId = 0;
};

/// What can be made of the pieces that one kind of chips leaves.
struct StaticChipCollection {
    int ChipType = 0;
    std::vector<ChipCollectionCraftItem> CraftCollection;

    RECORD(StaticChipCollection);
};
