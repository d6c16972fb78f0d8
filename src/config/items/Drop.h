#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Counted.h"
#include "engine/core/OrderedMap.h"

#include <optional>
#include <vector>

class Drop;

/// One entry in a table of random rewards: an item, or another such table.
struct DropItem {
    enum class DropItemType { Item = 0, Drop = 1 };

    int ItemId = 0;
    int DropId = 0;
    int Percent = 0;
    int Count = 0;

    DropItem() = default;
    /// Reads a reference such as "items:12" or "drops:7". With any other word before the colon, the entry
    /// gives nothing.
    DropItem(std::string_view reference, int count, int percent);

    DropItemType Type() const { return DropId != 0 ? DropItemType::Drop : DropItemType::Item; }
    ::Item* Item() const;
    ::Drop* Drop() const;
    /// False for an item that isn't unlocked at this level.
    bool IsForLevel(int userLevel) const;
};

/// A table of random rewards. With the condition AND, it draws one number, and gives every entry whose
/// `Percent` is at least that high. With OR, it gives a single entry, drawn by weight. Items that aren't
/// unlocked at the player's level are left out. An entry can be another table.
class Drop : public Counted {
public:
    enum class DropCondition { AND = 0, OR = 1 };

    DropCondition Condition = DropCondition::AND;
    std::vector<DropItem> DropItems;

    std::vector<ItemCount> GenerateForUser(int userLevel) const;

    // --- What the table can give ---

    /// The entries of this table and of all tables inside it. Entries that stand for a table are left out.
    std::vector<DropItem> GetAllDropItems() const;
    std::vector<Item*> GetAllItems() const;
    /// The items of this table, without those of tables inside it.
    std::vector<ItemCount> GetItems() const;
    /// The items of this table and of all tables inside it: coins (`needBase`), other items (`needOther`), or
    /// both.
    std::vector<ItemCount> GetItems(bool needBase, bool needOther) const;
    /// The number of coins in the table's first entry for coins; 0 if it has none. Tables inside this one
    /// don't count.
    int GetMoney1() const;

    RECORD(Drop);
    void AfterRead();

private:
    std::vector<ItemCount> PickOne(int userLevel) const;
    std::vector<ItemCount> RollAll(int userLevel) const;

    OrderedMap<int, std::string> _references;
    OrderedMap<int, std::optional<int>> _counts;
    OrderedMap<int, int> _percents;
};
