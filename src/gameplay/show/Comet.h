#pragma once

#include "engine/time/Tween.h"

class Object;

/// What flies between the board and the panels around it: its curve, and the sparks that it leaves behind.
class Comet {
public:
    /// From place to place of the world, bent towards the one between, at an even pace.
    static Tween Arc(Object* object, Vector3 from, Vector3 bend, Vector3 to, float seconds);
    /// Sparks trail behind the object for so long.
    static void Follow(Object* object, float seconds);
};
