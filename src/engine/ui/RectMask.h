#pragma once

#include "engine/draw/SubtreeStyle.h"
#include "engine/ui/LayoutTypes.h"

/// Shows the objects below its object only inside its rectangle, less the padding, and lets them get touches
/// only there. If the rectangle is rotated, they are drawn in the whole upright rectangle around it.
class RectMask final : public SubtreeStyle {
    COMPONENT(RectMask, SubtreeStyle)

public:
    Padding padding;

    Rect Inside() const;
    void Apply(Subtree& below) const override { below.Clip(*Owner(), Inside()); }
};
