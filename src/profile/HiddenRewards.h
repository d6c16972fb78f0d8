#pragma once

#include "config/items/ItemCount.h"

#include <functional>
#include <vector>

class UserItems;

/// Hides a reward from the HUD's counters, such as while a window presents it. The player already owns the
/// reward. When this object is destroyed, the counters show what it still hides.
///
///     _held = HiddenRewards::Of(answer->GetDrop());
///     _held.LetFly([&] { drops->DropItems(rewards, from); });
///
/// An item with a negative count was spent: the counter still includes it.
class HiddenRewards {
public:
    HiddenRewards() = default;
    /// Hides these items from the counters. Does nothing if there is no player.
    [[nodiscard]] static HiddenRewards Of(const std::vector<ItemCount>& items);
    HiddenRewards(HiddenRewards&& other) noexcept;
    HiddenRewards& operator=(HiddenRewards&& other) noexcept;
    ~HiddenRewards() { Release(); }

    void Add(const ItemCount& reward);
    /// Calls `start`. Items that start to fly during this call are taken out of this object.
    void LetFly(const std::function<void()>& start);
    /// Lets the counters show this reward.
    void Release(const ItemCount& reward);
    void Release() noexcept;

private:
    Ref<UserItems> _items;
    int _number = 0;
};
