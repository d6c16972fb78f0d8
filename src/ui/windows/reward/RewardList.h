#pragma once

#include "config/items/ItemCount.h"

class StaticCardCollectionItem;

/// A reward as a window shows it: each item once, time of one kind in one piece, and cards in a box.
struct RewardList {
    std::vector<ItemCount> items; ///< with the box where the first card stood
    std::vector<StaticCardCollectionItem*> cards;

    static RewardList Of(const std::vector<ItemCount>& rewards);
    static ItemCount BoxOf(int cards);
    /// Without cards and their boxes.
    static std::vector<ItemCount> ItemsOf(const std::vector<ItemCount>& rewards);

    /// By how much each shown count grows when `extra` is added. Entries of one item share by their size.
    static std::vector<int> Raises(const std::vector<ItemCount>& shown, const std::vector<ItemCount>& extra);
};
