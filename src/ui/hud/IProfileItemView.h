#pragma once

class Item;

/// A view that shows how the player's picture looks with an avatar or a frame.
class IProfileItemView {
public:
    virtual void ShowItem(const Item* item) = 0;

protected:
    ~IProfileItemView() = default;
};
