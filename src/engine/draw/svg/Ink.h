#pragma once

#include "engine/core/Color.h"
#include "engine/core/Geometry.h"

#include <cstdint>
#include <vector>

/// What a shape is filled with: one colour, or a gradient that lies somewhere on the bitmap.
class Ink {
public:
    struct Stop {
        float place;
        Color color;
    };
    /// In its own space a gradient runs along x from 0 to 1, or from the origin out to the unit circle.
    enum class Gradient { Linear, Radial };

    explicit Ink(const Color& color);
    /// There is at least one stop.
    Ink(Gradient gradient, const std::vector<Stop>& stops, float opacity, const Affine& toPixels);

    /// Over the pixels [from, to) of row y, which the shape covers by so many 256ths.
    void Lay(std::uint32_t* row, int y, int from, int to, std::uint32_t cover) const;

private:
    std::uint32_t At(int x, int y) const;

    std::vector<std::uint32_t> _shades; ///< from the gradient's beginning to its end
    Affine _toShades;
    bool _isRadial = false;
    bool _changesInRow = false;
};
