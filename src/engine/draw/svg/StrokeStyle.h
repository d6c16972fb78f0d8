#pragma once

#include "engine/draw/svg/Outline.h"

/// How lines are stroked: width, joins, caps and dashes. A stroke is drawn by filling its border, which runs
/// along one side of the line and back along the other.
struct StrokeStyle {
    enum class Join { Miter, Round, Bevel };
    enum class Cap { Butt, Round, Square };

    float width = 1;
    Join join = Join::Miter;
    Cap cap = Cap::Butt;
    std::vector<float> dashes; ///< lengths of dashes and gaps, in turn

    /// Estimates how many dashes the lines would get; 0 if there are none or they are too short to be seen.
    /// `scale` is the number of pixels per unit of the pen.
    float CountDashes(const std::vector<Polyline>& lines, float scale) const;
    /// Returns the borders of the stroked lines, ready to be filled.
    std::vector<Polyline> Trace(const std::vector<Polyline>& lines, float scale) const;
};
