/*
 * Intersects, splits and merges sets of pixel rectangles, one pair at a time. Each change drops
 * empty rectangles and keeps the others free of overlap.
 */
#include "engine/draw/PixelRegion.h"

void PixelRegion::Keep(const PixelRect& inside) {
    for (PixelRect& part : _parts) part = part & inside;
    std::erase_if(_parts, [](const PixelRect& part) { return part.Empty(); });
}

void PixelRegion::Keep(const PixelRegion& inside) {
    std::vector<PixelRect> kept;
    // Neither region overlaps itself, so the intersections of their parts don't overlap either.
    for (const PixelRect& part : _parts)
        for (const PixelRect& other : inside._parts)
            if (const PixelRect both = part & other; !both.Empty()) kept.push_back(both);
    _parts = std::move(kept);
}

// Cutting {2, 2, 4, 4} out of {0, 0, 6, 6} leaves {0, 0, 6, 2}, {0, 4, 6, 6}, {0, 2, 2, 4} and {4,
// 2, 6, 4}.
void PixelRegion::Cut(const PixelRect& hole) {
    std::vector<PixelRect> left;
    for (const PixelRect& part : _parts) {
        const PixelRect cut = part & hole;
        if (cut.Empty()) {
            left.push_back(part);
            continue;
        }
        // Keeps up to four rectangles around the hole: above and below it in full width, then left and right
        // of it.
        for (const PixelRect& rest : {PixelRect{part.left, part.top, part.right, cut.top},
                                      PixelRect{part.left, cut.bottom, part.right, part.bottom},
                                      PixelRect{part.left, cut.top, cut.left, cut.bottom},
                                      PixelRect{cut.right, cut.top, part.right, cut.bottom}})
            if (!rest.Empty()) left.push_back(rest);
    }
    _parts = std::move(left);
}

void PixelRegion::Add(const PixelRect& more) {
    if (more.Empty()) return;
    // Makes room first, so that no pixel ends up in two rectangles.
    Cut(more);
    _parts.push_back(more);
}
