#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"
#include "engine/ui/PointerHandlers.h"

/// Shrinks only a part of a button while the button is pressed. Switches off the press animation of the
/// BasicButton in the same object.
class ButtonInnerScaleAnim : public Component, public PressHandler, public CrossHandler {
    COMPONENT(ButtonInnerScaleAnim, Component)
public:
    Object* Inner() const { return _inner; }

    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;
    void OnPointerEnter(const PointerEvent&) override;
    void OnPointerExit(const PointerEvent&) override;
    void OnCreated() override;

private:
    void Squash();

    Ref<Object> _inner;
    float _scaleX = 0.95f;
    float _scaleY = 0.95f;
    Tween _pressTween;
    Vector3 _baseScale{1, 1, 1};
    bool _wasPointerDown = false;
};
