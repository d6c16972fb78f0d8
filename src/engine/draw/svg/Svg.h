#pragma once

#include "engine/core/Geometry.h"

#include <memory>
#include <string_view>

class Bitmap;

/// Renders SVG files. Only the part of SVG that the game's pictures use is supported; `assets/img/README.md`
/// lists it.
class Svg {
public:
    static bool Is(std::string_view text);
    /// Reads the picture's size from the <svg> tag. (0, 0) if the file is cut off or has no valid size.
    static Vector2 Size(std::string_view text);
    /// Renders a file, stretched to exactly this size.
    static std::shared_ptr<Bitmap> Draw(std::string_view text, int width, int height);
};
