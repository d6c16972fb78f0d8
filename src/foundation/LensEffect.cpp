#include "foundation/LensEffect.h"

#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawList.h"
#include "engine/scene/Object.h"

COMPONENT_FIELDS(LensEffect, FIELD(_power), FIELD(_radius));

void LensEffect::Apply(DrawList& list) {
    const Vector2 size = Vector2Int{list.Width(), list.Height()};
    const Vector2 place = Camera::Main().WorldToView(Owner()->Position());
    const float parentScale = Owner()->Parent() ? Owner()->Parent()->Scale().x : 1;
    const float canvasScale = Screen::CanvasSize().x / Screen::ReferenceSize.x;
    list.Bend({Vector2{place.x, 1 - place.y} * size, parentScale / canvasScale * _radius * size.x, _power});
}
