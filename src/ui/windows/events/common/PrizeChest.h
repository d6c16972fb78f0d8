#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"
#include "engine/time/Tween.h"

class ChestView;

/// Functions for the chests with the prizes of races and cups.
class PrizeChest {
public:
    /// The look of the chest for a place, for ChestView::SetLook. The first places have the finest chests.
    static int LookOf(int place) { return std::max(4 - place, 0); }

    /// Opens the chest, if there is one, and then shows the player's prize in a window. Resolved when that
    /// window has closed, or at once if the prize is empty.
    static Promise<> Present(Ref<ChestView> chest, std::vector<ItemCount> prize, int place, float seconds,
                             Easing way);
};
