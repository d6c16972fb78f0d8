#pragma once

#include "engine/core/Geometry.h"

#include <memory>
#include <string_view>

class Bitmap;

/// Draws the part of SVG that our pictures are written in (`assets/img/README.md` lists it); whatever else a
/// file holds is passed over. It is quick enough for pictures to be drawn within the frame that first shows
/// them: an icon takes a tenth of a millisecond, and large ones are shared among the cores.
class Svg {
public:
    static bool Is(std::string_view text);
    /// The size it says it has, without reading all of it; (0, 0) for one that is broken.
    static Vector2 Size(std::string_view text);
    /// Stretched to exactly this size; what is broken stays clear.
    static std::shared_ptr<Bitmap> Draw(std::string_view text, int width, int height);
};
