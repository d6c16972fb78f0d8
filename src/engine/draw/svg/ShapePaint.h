#pragma once

#include "engine/core/Color.h"
#include "engine/core/Geometry.h"

#include <cstdint>
#include <vector>

/// The colour of a shape's area or stroke: plain, or a linear or radial gradient.
class ShapePaint {
public:
    struct Stop {
        float place;
        Color color;
    };
    /// A linear gradient runs along the x axis from 0 to 1, a radial one from the origin to the unit circle.
    /// A transform then places it on the bitmap.
    enum class Gradient { Linear, Radial };

    explicit ShapePaint(const Color& color);
    /// Makes a gradient. `stops` must have at least one entry; `toPixels` places the gradient on the bitmap.
    ShapePaint(Gradient gradient, const std::vector<Stop>& stops, float opacity, const Affine& toPixels);

    /// Draws this paint over the pixels [from, to) of row `y`. `cover` is how much of each pixel the shape
    /// covers, from 0 to 256.
    void Lay(std::uint32_t* row, int y, int from, int to, std::uint32_t cover) const;

private:
    std::uint32_t At(int x, int y) const;

    std::vector<std::uint32_t> _shades; ///< colours from the gradient's start to its end, or only one
    Affine _toShades;
    bool _isRadial = false;
    bool _changesInRow = false;
};
