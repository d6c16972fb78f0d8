#include "ui/framework/controls/layout/RectScalers.h"

#include "foundation/MathUtils.h"

COMPONENT_FIELDS(RectScalerToFit, FIELD(target).Optional());
COMPONENT_FIELDS(RectScalerToFill, FIELD(target).Optional());
COMPONENT_FIELDS(RectScalerToFillWithMinZone, FIELD(_selfMax).Optional(), FIELD(_target).Optional());
COMPONENT_FIELDS(ContentSizeScaler, FIELD(target).Optional());

static void Scale(Object* object, Vector2 scale) {
    object->SetScale({scale.x, scale.x, 1});
}

void RectScalerToFit::ScaleToFit() {
    if (target) Scale(Owner(), MathUtils::GetScalesToFit(Owner()->Size(), target->Size(), true));
}

void RectScalerToFill::ScaleToFill() {
    if (target) Scale(Owner(), MathUtils::GetScalesToFill(Owner()->Size(), target->Size(), true));
}

void RectScalerToFillWithMinZone::ScaleToFill() {
    if (_selfMax && _target)
        Scale(Owner(),
              MathUtils::GetScalesToFillWithMinZone(Owner()->Size(), _selfMax->Size(), _target->Size()));
}

void ContentSizeScaler::Validate() {
    if (!target) return;
    target->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    target->SetPivot({0.5f, 0.5f});
    const Vector2 size = target->SizeOffset();
    if (size.x == 0 || size.y == 0) return;
    const Vector2 scale = MathUtils::GetScalesToFit(size, Owner()->Size(), true);
    target->SetSizeOffset(size * scale.x);
}
