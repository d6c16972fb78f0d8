#pragma once

#include "engine/core/Geometry.h"

/// The target of a flying reward.
class IItemDropAnimated {
public:
    virtual void OnItemDropArrival() = 0;
    virtual Vector3 GetPositionGlobal() const = 0;

protected:
    ~IItemDropAnimated() = default;
};
