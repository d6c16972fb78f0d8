#pragma once

#include "core/Service.h"
#include "engine/core/FieldTable.h"

#include <memory>
#include <string>

class Item;

/// So many of one item: a reward, a price, a stack. Lists of them are added up and compared by
/// ItemCountExtension.
struct ItemCount {
    int ItemId = 0;
    int Count = 0;
    std::string ReplaceIconPath;
    std::shared_ptr<ItemCount> AlternativeItemCount; ///< given instead when the player has the item

    ItemCount() = default;
    ItemCount(int itemId, int count, std::string replaceIconPath = "");
    ItemCount(const ::Item* item, int count, std::string replaceIconPath = "");
    /// Holds the item itself, which may stand in no catalogue; the number stays 0.
    static ItemCount ItemCountDirect(::Item* item, int count);

    /// Null for a number that the catalogue doesn't know.
    ::Item* Item() const;
    void SetItem(const ::Item* item);
    void AddCount(int n) { Count += n; }
    /// Without the alternative.
    ItemCount Clone() const;
    void RemoveReplaceIcon() { ReplaceIconPath.clear(); }
    bool Equals(const ItemCount& other) const { return ItemId == other.ItemId && Count == other.Count; }
    std::string ToString() const;

    // --- What the player has of it ---

    std::int64_t UserCount() const;
    bool EnoughInUser() const { return UserCount() >= Count; }
    /// What is missing is offered in the bank.
    bool PlayerHasEnough() const;
    bool PlayerHasEnoughJustCount() const;
    /// What the player really gets: the alternative, if the item is there already.
    ItemCount CheckAlternatives() const;

    /// "x3", "1500" for money, "∞ 2h" for time; nothing for none, and for one of it if that is hidden.
    std::string GetCountAsText(bool hideIfOne = false) const;

    RECORD(ItemCount);
    static constexpr bool DropsNulls = true;

private:
    bool HasEnough(bool needOpenBank) const;

    Service<::Item> _item;
};

/// With what one of them costs.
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
