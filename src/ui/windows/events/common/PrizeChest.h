#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"
#include "engine/time/Tween.h"

class ChestView;

/// The chests in which the places of races and cups are paid.
class PrizeChest {
public:
    /// Gold for the winner, then plainer and plainer.
    static int LookOf(int place) { return std::max(4 - place, 0); }

    /// The chest, if there is one, leaves its window, comes forward and opens; then the prize is shown.
    /// Resolved when that window has closed, and at once for no prize.
    static Promise<> Present(Ref<ChestView> chest, std::vector<ItemCount> prize, int place, float seconds,
                             Easing way);
};
