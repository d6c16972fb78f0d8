#pragma once

#include "engine/time/Tween.h"

class Object;

/// Lets objects fly in a curve, and adds trails of sparks.
class Comet {
public:
    /// Moves the object along a quadratic Bézier curve from `from` to `to`, with `bend` as the control point.
    /// All three are world coordinates.
    static Tween Arc(Object* object, Vector3 from, Vector3 bend, Vector3 to, float seconds);
    /// Adds a trail of sparks to the object. The trail ends after so many seconds.
    static void Follow(Object* object, float seconds);
};
