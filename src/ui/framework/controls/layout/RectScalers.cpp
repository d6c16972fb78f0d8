/*
 * Compares an object's size with a given area and adapts its scale or its size. The scalers with a
 * target set one scale on their own object, and do nothing without the target. ShrinkToFit tries
 * smaller and smaller scales, while ContentSizeScaler changes the target's size and leaves its
 * scale alone.
 */
#include "ui/framework/controls/layout/RectScalers.h"

#include "engine/ui/Layouts.h"
#include "foundation/MathUtils.h"

COMPONENT_FIELDS(RectScalerToFit, FIELD(target).Optional());
COMPONENT_FIELDS(RectScalerToFill, FIELD(target).Optional());
COMPONENT_FIELDS(ShrinkToFit);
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

void ShrinkToFit::Fit() {
    constexpr float step = 0.05f, smallest = 0.2f;
    const auto fits = [this](Axis axis) {
        return Layouts::Wanted(*Owner(), axis).least <= Along(axis, Owner()->Size()) + 0.5f;
    };
    // Kept from the first call only, so that later calls don't start from a size enlarged below.
    if (!_sizeOffset) _sizeOffset = Owner()->SizeOffset();
    Owner()->SetSizeOffset(*_sizeOffset);
    Layouts::RebuildNow(Owner());
    const Vector2 room = Owner()->Size();
    for (float scale = 1; scale > smallest; scale -= step) {
        Owner()->SetScale(scale);
        // Makes up in size for what the scale takes: at scale 0.5, a width of 300 grows to 600 and
        // still covers 300.
        Owner()->SetSizeOffset(*_sizeOffset + room * (1 / scale - 1));
        Layouts::RebuildNow(Owner());
        if (fits(Axis::Horizontal) && fits(Axis::Vertical)) return;
    }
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
    // A target of 100 by 50 in an object of 300 by 300 gets the factor 3, and becomes 300 by 150.
    target->SetSizeOffset(size * scale.x);
}
