/*
 * Answers what size the content asks for along an axis, and marks the object for layout when that
 * may have changed; it doesn't set the size itself.
 */
#include "engine/ui/SizeFitter.h"

#include "engine/ui/Layouts.h"

COMPONENT_FIELDS(SizeFitter, FIELD(_width), FIELD(_height));

void SizeFitter::Set(Fit width, Fit height) {
    _width = width;
    _height = height;
    Layouts::Mark(Owner());
}

bool SizeFitter::Fitted(Axis axis, float& size) const {
    const Fit fit = axis == Axis::Horizontal ? _width : _height;
    if (fit == Fit::Unchanged) return false;
    const WantedSize wanted = Layouts::Wanted(*Owner(), axis);
    size = fit == Fit::Least ? wanted.least : wanted.preferred;
    return true;
}

void SizeFitter::OnEnabled() {
    Layouts::Mark(Owner());
}

void SizeFitter::OnRectChanged() {
    // Marking the object while the layout is placing it would ask for another layout because of
    // the layout's own change.
    if (!Layouts::Placing(Owner())) Layouts::Mark(Owner());
}
