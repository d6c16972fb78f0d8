#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/OrderedMap.h"

#include <span>

class Item;

/// The player's items, by the item's id. The value is the number that the player has, or for a timed item the
/// time at which it runs out. Items that grant time are added to their timed item.
class ServerItems : public OrderedMap<int, std::int64_t> {
public:
    using OrderedMap::OrderedMap;

    std::int64_t GetCount(int itemId) const { return Get(itemId); }
    std::int64_t GetCount(const Item* item) const;

    void AddItem(int itemId, int count);
    void AddItem(const Item* item, int count);
    /// Adds the entry's item. If the player has that item already, and the entry names an alternative, adds
    /// the alternative instead.
    void AddItem(const ItemCount& itemCount);
    void AddItems(std::span<const ItemCount> items);

    /// Takes items from the player. False, and nothing is taken, if there are too few. From a timed item,
    /// more time can be taken than is left.
    bool RemoveItem(int itemId, int count);
    bool RemoveItem(const Item* item, int count);
    bool RemoveItem(const ItemCount& itemCount) { return RemoveItem(itemCount.ItemId, itemCount.Count); }
    /// Takes all of these items. False, and nothing is taken, if any of them is missing.
    bool RemoveItems(std::span<const ItemCount> items);

    /// Copies the player's number of an item from the saved game into this record, which is part of an
    /// answer. Also copies the timed item that the item prolongs.
    void InfoItem(const ServerItems& profile, int itemId);
    void InfoItems(const ServerItems& profile, std::span<const ItemCount> items);

    /// Returns what was added to each item since the last call, minus what was taken. Timed items count in
    /// seconds.
    OrderedMap<int, std::int64_t> TakeChanges() { return std::exchange(_changes, {}); }

private:
    struct Amount;
    void Add(const Amount& amount);
    void Change(const Amount& amount, std::int64_t by, std::int64_t from);

    OrderedMap<int, std::int64_t> _changes;
};
