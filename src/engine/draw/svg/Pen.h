#pragma once

#include "engine/draw/svg/Outline.h"

/// What lines are stroked with. A stroke is drawn by filling its border, which runs up one side of the line
/// and down the other.
struct Pen {
    enum class Join { Miter, Round, Bevel };
    enum class Cap { Butt, Round, Square };

    float width = 1;
    Join join = Join::Miter;
    Cap cap = Cap::Butt;
    std::vector<float> dashes; ///< lengths with and without ink, in turn

    /// About; 0 when they are too short to be seen. `scale` is the pixels to one of the pen's units.
    float CountDashes(const std::vector<Polyline>& lines, float scale) const;
    /// The borders of the stroke.
    std::vector<Polyline> Trace(const std::vector<Polyline>& lines, float scale) const;
};
