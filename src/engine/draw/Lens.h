#pragma once

#include "engine/core/Geometry.h"
#include "engine/draw/PixelRegion.h"

/// A round glass over the finished picture, in pixels from the top left.
struct Lens {
    Vector2 middle;
    float radius = 0;
    float power = 0; ///< 0 changes nothing, 1 makes the middle twice as large

    /// The pixels of this screen that it may change.
    PixelRect Bounds(const PixelRect& screen) const;
    /// The place of the picture that is seen at this pixel.
    Vector2 Source(Vector2 pixel) const;
};
