#include "foundation/LensEffect.h"

#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Object.h"

COMPONENT_FIELDS(LensEffect, FIELD(_power), FIELD(_radius));

void LensEffect::Apply(const Bitmap& drawn, Bitmap& result) {
    const Vector2 size = Vector2Int{drawn.Width(), drawn.Height()};
    const Vector2 place = Camera::Main().WorldToView(Owner()->Position());
    const float parentScale = Owner()->Parent() ? Owner()->Parent()->Scale().x : 1;
    const float canvasScale = Screen::CanvasSize().x / Screen::ReferenceSize.x;
    BendThroughLens(drawn, result, Vector2{place.x, 1 - place.y} * size,
                    parentScale / canvasScale * _radius * size.x, _power);
}
