#pragma once

#include "config/items/ItemCount.h"

#include <functional>
#include <vector>

class UserItems;

/// Keeps a reward that the player owns already out of the counters while it is being presented. What flies
/// off is taken over by its flight; the rest shows when this is dropped, whatever became of the window.
///
///     _held = HeldItems::Of(answer->GetDrop());
///     _held.LetFly([&] { drops->DropItems(rewards, from); });
///
/// A negative count keeps what was spent on the screen. Cards and avatars that the player had before stay.
class HeldItems {
public:
    HeldItems() = default;
    /// Holds nothing while there is no player.
    [[nodiscard]] static HeldItems Of(const std::vector<ItemCount>& items);
    HeldItems(HeldItems&& other) noexcept;
    HeldItems& operator=(HeldItems&& other) noexcept;
    ~HeldItems() { Release(); }

    void Add(const ItemCount& reward);
    /// Flights that start meanwhile carry what is held here, and not what another window holds.
    void LetFly(const std::function<void()>& start);
    /// So much of it, as far as it is held.
    void Release(const ItemCount& reward);
    void Release() noexcept;

private:
    Ref<UserItems> _items;
    int _number = 0;
};
