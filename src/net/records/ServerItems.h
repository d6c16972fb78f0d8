#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/OrderedMap.h"

#include <span>

class Item;

/// What the player holds, by the item's number. For a timed item the value is the second at which it runs
/// out; items that grant time are turned into seconds of their timed item on the way in and out. Items that
/// the catalogue doesn't know are counted like ordinary ones.
class ServerItems : public OrderedMap<int, std::int64_t> {
public:
    using OrderedMap::OrderedMap;

    std::int64_t GetCount(int itemId) const { return Get(itemId); }
    std::int64_t GetCount(const Item* item) const;

    void AddItem(int itemId, int count);
    void AddItem(const Item* item, int count);
    /// Gives the entry's alternative to a player who has its item.
    void AddItem(const ItemCount& itemCount);
    void AddItems(std::span<const ItemCount> items);

    /// False, with nothing taken, when there is too little. Time can always be taken.
    bool RemoveItem(int itemId, int count);
    bool RemoveItem(const Item* item, int count);
    bool RemoveItem(const ItemCount& itemCount) { return RemoveItem(itemCount.ItemId, itemCount.Count); }
    /// All or nothing.
    bool RemoveItems(std::span<const ItemCount> items);

    /// For answers: reports what the profile holds of an item, and of the timed item that it prolongs.
    void InfoItem(const ServerItems& profile, int itemId);
    void InfoItems(const ServerItems& profile, std::span<const ItemCount> items);

    /// What was added and taken since the last call; seconds for timed items.
    OrderedMap<int, std::int64_t> TakeChanges() { return std::exchange(_changes, {}); }

private:
    struct Amount;
    void Add(const Amount& amount);
    void Change(const Amount& amount, std::int64_t by, std::int64_t from);

    OrderedMap<int, std::int64_t> _changes;
};
