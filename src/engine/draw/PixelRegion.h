#pragma once

#include <algorithm>
#include <vector>

/// A rectangle of whole pixels, with row 0 at the top. `right` and `bottom` are the first column and row
/// outside.
struct PixelRect {
    int left = 0;
    int top = 0;
    int right = 0;
    int bottom = 0;

    constexpr int Width() const { return right - left; }
    constexpr int Height() const { return bottom - top; }
    constexpr bool Empty() const { return left >= right || top >= bottom; }
    constexpr PixelRect operator&(const PixelRect& o) const {
        return {std::max(left, o.left), std::max(top, o.top), std::min(right, o.right),
                std::min(bottom, o.bottom)};
    }
    constexpr bool Covers(const PixelRect& o) const {
        return left <= o.left && top <= o.top && right >= o.right && bottom >= o.bottom;
    }
    constexpr bool operator==(const PixelRect&) const = default;
};

/// A part of the screen, as rectangles that don't overlap.
class PixelRegion {
public:
    PixelRegion() = default;
    PixelRegion(const PixelRect& all) {
        if (!all.Empty()) _parts.push_back(all);
    }

    const std::vector<PixelRect>& Parts() const { return _parts; }
    bool Empty() const { return _parts.empty(); }

    void Keep(const PixelRect& inside);
    void Keep(const PixelRegion& inside);
    void Cut(const PixelRect& hole);
    void Add(const PixelRect& more);
    bool operator==(const PixelRegion&) const = default;

private:
    std::vector<PixelRect> _parts;
};
