#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

#include <optional>

// Components that animate how an object of the interface appears or disappears.

/// Grows its object's width, height or both from 0 to the normal size when the object first appears.
class SizeRollEffect : public Component {
    COMPONENT(SizeRollEffect, Component)
public:
    void OnStart() override;

private:
    float _delay = 0;
    float _duration = 0.5f;
    Easing _ease = Easing::InOutBack;
    bool _vertical = false;
    bool _horizontal = false;
};

/// Uncovers its object by moving one edge of the object's RectMask, or with `maskMoveHide` covers it.
class SizeRollEffectMask : public Component {
    COMPONENT(SizeRollEffectMask, Component)
public:
    float delay = 0;
    float duration = 0.5f;
    Easing ease;
    /// The direction in which the mask's edge moves: {1, 0} is to the right, {0, 1} is down.
    Vector2 maskMoveDirection;
    bool maskMoveHide = false;

    void OnStart() override;
};

/// Slides its object to its normal position whenever the object is activated.
class MoveRollEffect : public Component {
    COMPONENT(MoveRollEffect, Component)
public:
    /// False from the object's activation until it has arrived at its normal position.
    bool IsEnded() const { return _isEnded; }
    /// Sets where the slide begins, as an offset from the object's normal position.
    void SetStart(Vector2 offset) { _startPosition = offset; }
    void OnEnabled() override;

private:
    float _delay = 0;
    float _duration = 0.5f;
    Easing _ease = Easing::InOutBack;
    Vector2 _startPosition;
    bool _isEnded = true;
    std::optional<Vector2> _initPosition;
    Tween _seq;
};
