/*
 * Finds for a pixel under the lens the frame point to show.
 */
#include "engine/draw/Lens.h"

PixelRect Lens::Bounds(const PixelRect& screen) const {
    const auto whole = [](float at) { return static_cast<int>(std::clamp(at, -1e6f, 1e6f)); };
    return screen & PixelRect{whole(middle.x - radius), whole(middle.y - radius),
                              whole(middle.x + radius + 1), whole(middle.y + radius + 1)};
}

Vector2 Lens::Source(Vector2 pixel) const {
    const Vector2 way = pixel - middle;
    const float share = way.Length() / radius;
    if (share >= 1) return pixel;
    // Falls from 1 in the middle to 0 at the rim, where the picture joins its surroundings.
    const float bulge = 1 - share * share;
    return middle + way / (1 + power * bulge * bulge);
}
