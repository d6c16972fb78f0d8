#pragma once

#include "engine/core/Geometry.h"

/// What a reward flies to: it says where it is, and shows that something has arrived.
class IItemDropAnimated {
public:
    virtual void OnItemDropArrival() = 0;
    virtual Vector3 GetPositionGlobal() const = 0;

protected:
    ~IItemDropAnimated() = default;
};
