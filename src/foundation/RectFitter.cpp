/*
 * Scales an object evenly to fit another one and sets its position from its pivot; if either is
 * null, nothing changes.
 */
#include "foundation/RectFitter.h"

#include "engine/scene/Object.h"
#include "foundation/MathUtils.h"

Object* RectFitter::FitRectTransformScale(Object* target, const Object* constraints, float border) {
    if (!target || !constraints) return target;
    // A border of 20 turns a side of 100 into 80, but leaves a side of 15 as it is.
    const auto within = [border](float side) { return border < side ? side - border : side; };
    const Vector2 room{within(constraints->Size().x), within(constraints->Size().y)};
    const Vector2 size = target->Size();
    const float scale = MathUtils::GetScalesToFit(size, room).x;
    target->SetScale({scale, scale, 0});
    target->SetLocalPosition(size * (target->Layout().pivot - Vector2{0.5f, 0.5f}));
    return target;
}
