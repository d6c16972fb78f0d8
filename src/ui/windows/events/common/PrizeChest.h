#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"
#include "engine/time/Tween.h"

class ChestView;

/// Functions for the chests with the prizes of races and cups.
class PrizeChest {
public:
    /// Returns a number for `ChestView::SetLook`. The first ranks get the finest chests.
    static int LookOf(int place) { return std::max(4 - place, 0); }

    /// Opens the chest, if it is visible, and then shows the player's prize in a window. Resolved when that
    /// window closes, or at once if the prize is empty.
    static Promise<> Present(Ref<ChestView> chest, std::vector<ItemCount> prize, int place, float seconds,
                             Easing way);
};
