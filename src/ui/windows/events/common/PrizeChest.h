#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"
#include "engine/time/Tween.h"

class ChestView;

/// Functions for the chests with the prizes of races and cups.
class PrizeChest {
public:
    /// The look of the chest for a place, as ChestView::SetLook takes it: gold for the first place, plainer
    /// ones for the next two, and wood for all others.
    static int LookOf(int place) { return std::max(4 - place, 0); }

    /// Shows the player's prize in a window. If there is a chest, it first flies out of its own window and
    /// opens. Resolved when the prize's window has closed, or at once if the prize is empty.
    static Promise<> Present(Ref<ChestView> chest, std::vector<ItemCount> prize, int place, float seconds,
                             Easing way);
};
