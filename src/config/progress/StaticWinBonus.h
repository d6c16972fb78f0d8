#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Counted.h"
#include "engine/core/OrderedMap.h"

#include <vector>

struct StaticWinBonusData {
    std::vector<std::vector<ItemCount>> BonusItems; ///< by stage

    RECORD(StaticWinBonusData);
};

/// What a player who keeps winning starts the next level with.
class StaticWinBonus : public Counted {
public:
    using Map = OrderedMap<int, StaticWinBonusData>;
    /// Only the first record counts.
    explicit StaticWinBonus(const Map& all = {});

    int Max() const { return static_cast<int>(_items.size()); }
    /// From stage 1 on; nothing below it and above the last one.
    std::vector<ItemCount> GetItems(int stage) const;

private:
    std::vector<std::vector<ItemCount>> _items;
};
