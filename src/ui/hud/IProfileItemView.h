#pragma once

class Item;

/// Shows the player's face with this avatar, or in this frame.
class IProfileItemView {
public:
    virtual void ShowItem(const Item* item) = 0;

protected:
    ~IProfileItemView() = default;
};
