#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Counted.h"
#include "engine/core/OrderedMap.h"

#include <vector>

struct StaticWinBonusData {
    std::vector<std::vector<ItemCount>> BonusItems; ///< one list for each stage of the mouse bonus

    RECORD(StaticWinBonusData);
};

/// The mouse bonus: the bombs with which a player starts a level after one or more wins in a row.
class StaticWinBonus : public Counted {
public:
    using Map = OrderedMap<int, StaticWinBonusData>;
    /// Takes the bombs from the table's first record, and ignores all others.
    explicit StaticWinBonus(const Map& all = {});

    int Max() const { return static_cast<int>(_items.size()); }
    /// The bombs of a stage of the mouse bonus. The first stage is 1. Empty if there is no such stage.
    std::vector<ItemCount> GetItems(int stage) const;

private:
    std::vector<std::vector<ItemCount>> _items;
};
