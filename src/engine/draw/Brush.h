#pragma once

#include "engine/core/Color.h"

/// Options for drawing a picture, such as its tint.
struct Brush {
    Color color;        ///< tint: multiplies the picture's colours and opacity
    Color flashColor;   ///< the colour that `flash` mixes in
    float flash = 0;    ///< 0 shows the picture, 1 its silhouette in flashColor
    bool grey = false;  ///< greyscale, such as for disabled buttons
    bool light = false; ///< additive blending
    bool flipX = false;
    bool flipY = false;
    /// True for particles. Their picture is rendered in few sizes and then stretched.
    bool passing = false;
};
