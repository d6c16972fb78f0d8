#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Counted.h"
#include "engine/core/OrderedMap.h"

#include <optional>
#include <vector>

class Drop;

/// One thing that a drop may give: an item, or another drop.
struct DropItem {
    enum class DropItemType { Item = 0, Drop = 1 };

    int ItemId = 0;
    int DropId = 0;
    int Percent = 0;
    int Count = 0;

    DropItem() = default;
    /// From "items:12" or "drops:7"; other words name nothing.
    DropItem(std::string_view reference, int count, int percent);

    DropItemType Type() const { return DropId != 0 ? DropItemType::Drop : DropItemType::Item; }
    ::Item* Item() const;
    ::Drop* Drop() const;
    /// False for items that the player's level hasn't unlocked.
    bool IsForLevel(int userLevel) const;
};

/// A table of random rewards. It either rolls once, and gives everything whose chance reaches the roll, or it
/// picks one entry by weight. Tables nest.
class Drop : public Counted {
public:
    enum class DropCondition { AND = 0, OR = 1 };

    DropCondition Condition = DropCondition::AND;
    std::vector<DropItem> DropItems;

    std::vector<ItemCount> GenerateForUser(int userLevel) const;

    // What it may give, without rolling.

    /// With the entries of nested drops in their place.
    std::vector<DropItem> GetAllDropItems() const;
    std::vector<Item*> GetAllItems() const;
    /// Without nested drops.
    std::vector<ItemCount> GetItems() const;
    /// With nested drops: money, other items, or both.
    std::vector<ItemCount> GetItems(bool needBase, bool needOther) const;
    /// How much money it gives by itself.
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
