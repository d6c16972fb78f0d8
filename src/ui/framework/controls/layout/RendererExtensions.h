#pragma once

#include "engine/core/Geometry.h"

class Object;

/// Calculates where interface objects lie in the world and on the screen, and whether they can be seen.
class RendererExtensions {
public:
    /// True if any corner of the object is on the screen.
    static bool IsVisible(const Object* rt);
    /// True if any corner of the object is inside the rectangle of `checkTransform`.
    static bool IsVisibleIn(const Object* rt, const Object* checkTransform);
    static Rect ToScreenSpaceRect(const Object* rt);

    /// The smallest upright rectangle around the object, in world coordinates.
    static Rect WorldRect(const Object* rt);
    /// True if the objects' upright rectangles overlap. Edges that only touch don't count.
    static bool Overlaps(const Object* a, const Object* b);
};
