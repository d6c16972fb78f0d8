/*
 * Puts an interface object into a starting state at once, then lets a tween carry it to its end
 * state. Size and mask effects run once, in OnStart, and measure the object there, so its size
 * must be settled by then. The slide runs again at each activation and returns to the position it
 * found at the first one.
 */
#include "ui/framework/controls/effects/RollEffects.h"

#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/RectMask.h"

COMPONENT_FIELDS(SizeRollEffect, FIELD(_delay), FIELD(_duration), FIELD(_ease), FIELD(_vertical),
                 FIELD(_horizontal));
COMPONENT_FIELDS(SizeRollEffectMask, FIELD(delay), FIELD(duration), FIELD(ease), FIELD(maskMoveDirection),
                 FIELD(maskMoveHide));
COMPONENT_FIELDS(MoveRollEffect, FIELD(_delay), FIELD(_duration), FIELD(_ease), FIELD(_startPosition));

void SizeRollEffect::OnStart() {
    const Vector2 size = Owner()->SizeOffset();
    // With only `_vertical` set, a size offset of {100, 40} starts as {100, 0} and grows back to
    // {100, 40}.
    Owner()->SetSizeOffset({_horizontal ? 0 : size.x, _vertical ? 0 : size.y});
    Tween::To(
        Owner().Get(), [object = Owner().Get()] { return object->SizeOffset(); },
        [object = Owner().Get()](Vector2 s) { object->SetSizeOffset(s); }, size, _duration)
        .Delay(_delay)
        .Ease(_ease);
}

void SizeRollEffectMask::OnStart() {
    auto* mask = Get<RectMask>();
    if (!mask) return;
    const Vector2 size = Owner()->Size() * Vector2(Owner()->Scale());
    // Hiding flips the side that is padded. For {1, 0}, showing shrinks the right padding from
    // full width to 0, while hiding grows the left padding from 0, so the moving edge goes right
    // both times.
    const Vector2 way = maskMoveDirection * (maskMoveHide ? -1.f : 1.f);
    const Padding covered{way.x < 0 ? size.x : 0, way.x > 0 ? size.x : 0, way.y < 0 ? size.y : 0,
                          way.y > 0 ? size.y : 0};
    const auto show = [mask, covered](float share) {
        mask->padding = {covered.left * share, covered.right * share, covered.top * share,
                         covered.bottom * share};
    };
    const float from = maskMoveHide ? 0 : 1;
    show(from);
    Tween::Value(mask, from, 1 - from, duration, show).Delay(delay).Ease(ease).Unscaled();
}

void MoveRollEffect::OnEnabled() {
    Object* object = Owner();
    // Taken only once, because a later activation may find the object partway through a slide.
    if (!_initPosition) _initPosition = object->AnchoredPosition();
    _seq.Kill();
    _isEnded = false;
    object->SetAnchoredPosition(*_initPosition + _startPosition);
    _seq = AnchoredMoveTween(object, *_initPosition, _duration).Delay(_delay).Ease(_ease);
    _seq.OnEnd(this, [this] {
        if (Owner()) Owner()->SetAnchoredPosition(*_initPosition);
        _isEnded = true;
    });
}
