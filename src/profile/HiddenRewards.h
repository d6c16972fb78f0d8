#pragma once

#include "config/items/ItemCount.h"

#include <functional>
#include <vector>

class UserItems;

/// Hides a reward that the player already owns from the HUD's counters, while a window presents it. From the
/// moment when an item starts to fly to its counter, the flight hides it instead. When this object is
/// destroyed, the counters show the rest, so nothing stays hidden if the window ends early.
///
///     _held = HiddenRewards::Of(answer->GetDrop());
///     _held.LetFly([&] { drops->DropItems(rewards, from); });
///
/// An item with a negative count was spent: the counter still includes it. Cards and avatars that the player
/// had before the reward aren't hidden.
class HiddenRewards {
public:
    HiddenRewards() = default;
    /// Hides these items from the counters. Does nothing if there is no player.
    [[nodiscard]] static HiddenRewards Of(const std::vector<ItemCount>& items);
    HiddenRewards(HiddenRewards&& other) noexcept;
    HiddenRewards& operator=(HiddenRewards&& other) noexcept;
    ~HiddenRewards() { Release(); }

    void Add(const ItemCount& reward);
    /// Calls `start`. Items that start to fly during this call are taken from this object, and not from the
    /// rewards that other windows hide.
    void LetFly(const std::function<void()>& start);
    /// Lets the counters show this item again, at most as many as this object hides.
    void Release(const ItemCount& reward);
    void Release() noexcept;

private:
    Ref<UserItems> _items;
    int _number = 0;
};
