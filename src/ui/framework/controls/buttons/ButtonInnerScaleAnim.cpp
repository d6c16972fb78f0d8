/*
 * Shrinks the inner object on a press, and restores it on release or when the pointer leaves. If
 * the pointer comes back while still down, the object shrinks again.
 */
#include "ui/framework/controls/buttons/ButtonInnerScaleAnim.h"

#include "engine/time/ObjectTweens.h"
#include "ui/framework/controls/buttons/BasicButton.h"

COMPONENT_FIELDS(ButtonInnerScaleAnim, FIELD(_inner), FIELD(_scaleX), FIELD(_scaleY));

void ButtonInnerScaleAnim::OnCreated() {
    if (auto* button = Get<BasicButton>()) button->NeedAnimateOnClick = false;
    if (_inner) _baseScale = _inner->Scale();
}

void ButtonInnerScaleAnim::Squash() {
    if (!_inner) return;
    // The tween is kept after its end, so it can be rewound and replayed. With a base of 1 and a
    // factor of 0.95, x and y go to 0.95.
    if (!_pressTween.Active())
        _pressTween =
            ScaleTween(_inner, {_baseScale.x * _scaleX, _baseScale.y * _scaleY, _baseScale.z}, 0.05f)
                .From(_baseScale)
                .KeepAfterEnd();
    _pressTween.Replay();
}

void ButtonInnerScaleAnim::OnPointerDown(const PointerEvent&) {
    _wasPointerDown = true;
    Squash();
}
void ButtonInnerScaleAnim::OnPointerUp(const PointerEvent&) {
    _wasPointerDown = false;
    _pressTween.Rewind();
}
void ButtonInnerScaleAnim::OnPointerEnter(const PointerEvent&) {
    if (_wasPointerDown) Squash();
}
void ButtonInnerScaleAnim::OnPointerExit(const PointerEvent&) {
    if (_wasPointerDown) _pressTween.Rewind();
}
