#pragma once

#include "engine/core/Geometry.h"
#include "engine/draw/PixelRegion.h"

/// A round magnifying glass over the finished frame. `middle` and `radius` are screen pixels, with row 0 at
/// the top.
struct Lens {
    Vector2 middle;
    float radius = 0;
    float power = 0; ///< magnification: 0 changes nothing, 1 makes the middle twice as large

    /// The part of the screen that the lens may change.
    PixelRect Bounds(const PixelRect& screen) const;
    /// The point of the original frame that shows at this pixel through the lens.
    Vector2 Source(Vector2 pixel) const;
};
