/*
 * Binds the crafting steps to their keys, and finds the item that a step's product gives by its
 * stored id at each call.
 */
#include "config/collections/StaticChipCollection.h"

#include "config/StaticData.h"
#include "config/items/Items.h"

RECORD_FIELDS(ChipCollectionCraftItem, KEY("in", In), KEY("out", Out), KEY("item_on_use", _itemOnUseId),
              KEY("joker", JokerItemId));
RECORD_FIELDS(StaticChipCollection, KEY("id", ChipType), KEY("craft", CraftCollection));

Item* ChipCollectionCraftItem::ItemOnUse() const {
    return StaticData::Find(&StaticData::Items, _itemOnUseId);
}
