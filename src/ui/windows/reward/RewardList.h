#pragma once

#include "config/items/ItemCount.h"

class StaticCardCollectionItem;

/// A reward as the windows show it: equal items are merged, times of the same kind are added up, and all
/// cards are in one box.
struct RewardList {
    std::vector<ItemCount> items; ///< a single box stands for all cards
    std::vector<StaticCardCollectionItem*> cards;

    static RewardList Of(const std::vector<ItemCount>& rewards);
    static ItemCount BoxOf(int cards);
    /// The merged rewards without cards and card boxes.
    static std::vector<ItemCount> ItemsOf(const std::vector<ItemCount>& rewards);

    /// By how much each shown count rises when the player also gets `extra`. Cards in `extra` don't count.
    static std::vector<int> Raises(const std::vector<ItemCount>& shown, const std::vector<ItemCount>& extra);
};
