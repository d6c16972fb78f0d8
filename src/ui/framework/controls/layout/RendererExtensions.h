#pragma once

#include "engine/core/Geometry.h"

class Object;

/// Where interface objects lie in the world and on the screen, and whether they can be seen there.
class RendererExtensions {
public:
    /// Any corner on the screen; in another object's rectangle. Never without a parent.
    static bool IsVisible(const Object* rt);
    static bool IsVisibleIn(const Object* rt, const Object* checkTransform);
    static Rect ToScreenSpaceRect(const Object* rt);

    /// The upright rectangle in the world.
    static Rect WorldRect(const Object* rt);
    /// Touching edges don't count.
    static bool Overlaps(const Object* a, const Object* b);
};
