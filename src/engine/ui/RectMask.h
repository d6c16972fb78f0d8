#pragma once

#include "engine/draw/SubtreeStyle.h"
#include "engine/ui/LayoutTypes.h"

/// Clips its object and all objects below it to the object's rectangle, less the padding. Touches count only
/// there, too. A canvas further down with a drawing order of its own isn't clipped, and a rotated rectangle
/// doesn't clip exactly.
class RectMask final : public SubtreeStyle {
    COMPONENT(RectMask, SubtreeStyle)

public:
    Padding padding;

    Rect Inside() const;
    void Apply(Subtree& below) const override { below.Clip(*Owner(), Inside()); }
};
