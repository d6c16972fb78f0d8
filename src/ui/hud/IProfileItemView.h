#pragma once

class Item;

/// A view that shows the player's picture with an avatar or a frame that the player could get.
class IProfileItemView {
public:
    virtual void ShowItem(const Item* item) = 0;

protected:
    ~IProfileItemView() = default;
};
