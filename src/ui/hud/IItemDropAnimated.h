#pragma once

#include "engine/core/Geometry.h"

/// The target of a flying reward. Gives its own position in the world, and is told when a reward has arrived.
class IItemDropAnimated {
public:
    virtual void OnItemDropArrival() = 0;
    virtual Vector3 GetPositionGlobal() const = 0;

protected:
    ~IItemDropAnimated() = default;
};
