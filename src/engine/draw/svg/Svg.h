#pragma once

#include "engine/core/Geometry.h"

#include <memory>
#include <string_view>

class Bitmap;

/// Renders SVG files. Only the part of SVG that the game's pictures use is supported (`assets/img/README.md`
/// lists it); everything else is ignored. An icon takes a fraction of a millisecond, and several threads
/// share a large picture, so pictures can be rendered in the frame that first shows them.
class Svg {
public:
    static bool Is(std::string_view text);
    /// Reads width and height from the file's <svg> tag. (0, 0) if the file is cut off or has no valid size.
    static Vector2 Size(std::string_view text);
    /// Renders a file, stretched to exactly this size. Parts that are damaged stay transparent.
    static std::shared_ptr<Bitmap> Draw(std::string_view text, int width, int height);
};
