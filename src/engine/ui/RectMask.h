#pragma once

#include "engine/draw/SubtreeStyle.h"
#include "engine/ui/LayoutTypes.h"

/// What lies below its object is seen and touched only inside its rectangle, less the padding. Turned ones
/// count with the upright rectangle around them.
class RectMask final : public SubtreeStyle {
    COMPONENT(RectMask, SubtreeStyle)

public:
    Padding padding;

    Rect Inside() const;
    void Apply(Subtree& below) const override { below.Clip(*Owner(), Inside()); }
};
