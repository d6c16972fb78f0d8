#pragma once

#include "core/Service.h"
#include "engine/core/FieldTable.h"

#include <memory>
#include <string>

class Item;

/// An item with a number: a reward, a price or a stack. `ItemCountExtension` has functions for lists of them.
struct ItemCount {
    int ItemId = 0;
    int Count = 0;
    std::string ReplaceIconPath;
    std::shared_ptr<ItemCount> AlternativeItemCount; ///< given instead if the player already has the item

    ItemCount() = default;
    ItemCount(int itemId, int count, std::string replaceIconPath = "");
    ItemCount(const ::Item* item, int count, std::string replaceIconPath = "");
    /// Keeps a pointer to the item instead of its id: `ItemId` stays 0. The item needn't be in the table of
    /// items.
    static ItemCount ItemCountDirect(::Item* item, int count);

    /// The item; null if no such item exists.
    ::Item* Item() const;
    void SetItem(const ::Item* item);
    void AddCount(int n) { Count += n; }
    /// A copy of only the item's id, `Count` and `ReplaceIconPath`.
    ItemCount Clone() const;
    void RemoveReplaceIcon() { ReplaceIconPath.clear(); }
    bool Equals(const ItemCount& other) const { return ItemId == other.ItemId && Count == other.Count; }
    std::string ToString() const;

    // --- How many of the item the player has ---

    std::int64_t UserCount() const;
    bool EnoughInUser() const { return UserCount() >= Count; }
    /// True if the player has enough of the item. If not, opens the shop.
    bool PlayerHasEnough() const;
    bool PlayerHasEnoughJustCount() const;
    /// Returns `AlternativeItemCount` if there is one and the player already has the item, and otherwise the
    /// item.
    ItemCount CheckAlternatives() const;

    /// The count as the player reads it: "x3", or "1500" for coins. Empty for a count of 0, and with
    /// `hideIfOne` also for 1. An item that adds time to another item always shows that time, such as "∞ 2h".
    std::string GetCountAsText(bool hideIfOne = false) const;

    RECORD(ItemCount);
    static constexpr bool DropsNulls = true;

private:
    bool HasEnough(bool needOpenBank) const;

    Service<::Item> _item;
};

/// An item with a number and a price. `ItemAndPriceCount` returns the item with its price as the number.
struct ItemCountPrice : ItemCount {
    int Price = 0;

    ItemCountPrice() = default;
    ItemCountPrice(const ::Item* item, int count, int price);
    ItemCountPrice(const ItemCount& itemCount, int price);
    ItemCount ItemAndPriceCount() const;

    RECORD(ItemCountPrice);
    static constexpr bool DropsNulls = true;
};

struct ItemCountTime : ItemCount {
    std::int64_t Time = 0;

    RECORD(ItemCountTime);
    static constexpr bool DropsNulls = true;
};
