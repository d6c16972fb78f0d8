#pragma once

#include "engine/core/Color.h"

/// How pixels of a picture reach the screen.
struct Brush {
    Color color;        ///< multiplies the picture
    Color flashColor;   ///< what a flash blends towards
    float flash = 0;    ///< 0 the picture, 1 only its outline in the flash's colour
    bool grey = false;  ///< without colours: what can't be used now
    bool light = false; ///< adds light in place of covering: glows and sparks
    bool flipX = false;
    bool flipY = false;
    /// Gone in a moment, and never twice of one size: drawn from few sizes of its picture, or making their
    /// pixels would take longer than drawing them.
    bool passing = false;
};
