#pragma once

#include "engine/core/Counted.h"

class Object;

/// Shakes things of the scene about their place. Each has one shake at a time: whoever comes second is
/// refused, so that the resting place is never lost.
class ShakeEffect {
public:
    /// The size is in hundredths of the object's units; the shake takes so many seconds and moves. False when
    /// the object shakes already.
    static bool Run(Object* object, float size = 100, float time = 1, int count = 10);
    /// Ends it now; the object is back in its place.
    static void Stop(const Object* object);
};
