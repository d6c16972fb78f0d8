#pragma once

#include "engine/core/Counted.h"

class Item;

/// Whether the player can do something now. What is missing is offered in a window.
class GameChecks : public Counted {
public:
    /// With `real` what is still flying to the player counts too. Unknown items are never missing.
    virtual bool EnoughItems(const Item* item, int count, bool needOpenBank, bool real) const = 0;
};
