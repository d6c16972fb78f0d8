/*
 * Shrinks the object's own rectangle by the padding; padding larger than the object leaves a width
 * or height of 0.
 */
#include "engine/ui/RectMask.h"

#include <algorithm>

COMPONENT_FIELDS(RectMask, FIELD(padding));

Rect RectMask::Inside() const {
    const Rect own = Owner()->OwnRect();
    return {own.x + padding.left, own.y + padding.bottom,
            std::max(own.width - padding.Sum(Axis::Horizontal), 0.f),
            std::max(own.height - padding.Sum(Axis::Vertical), 0.f)};
}
