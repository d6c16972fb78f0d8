#pragma once

#include "engine/core/Event.h"

#include <vector>

/// What the game remembers about the player's choices and visits.
class UserSettings : public Counted {
public:
    /// Items that the player has looked at since they came.
    const std::vector<int>& ViewedItems() const { return _viewedItems; }
    void SetViewedItem(int id, bool viewed);
    Event<> OnSeenItemsUpdated;

    /// When a bonus chest was last offered, in seconds since 1970.
    std::int64_t LastBonusChestShowTime = 0;

private:
    std::vector<int> _viewedItems;
};
