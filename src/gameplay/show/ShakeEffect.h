#pragma once

#include "engine/core/Counted.h"

class Object;

/// Shakes objects around their position.
class ShakeEffect {
public:
    /// Shakes the object in `count` movements, which take about `time` seconds together. `size` is the
    /// distance in hundredths of a unit. False if the object already shakes.
    static bool Run(Object* object, float size = 100, float time = 1, int count = 10);
    /// Stops the shaking at once, and puts the object back where it was.
    static void Stop(const Object* object);
};
