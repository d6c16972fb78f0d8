#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

#include <optional>

// Ways in which parts of a window come into view.

/// Grows from nothing to its size.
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

/// Is unveiled, or hidden, by the edge of the RectMask beside it.
class SizeRollEffectMask : public Component {
    COMPONENT(SizeRollEffectMask, Component)
public:
    float delay = 0;
    float duration = 0.5f;
    Easing ease;
    Vector2 maskMoveDirection; ///< {1, 0}: from the left edge to the right one; {0, 1}: downwards
    bool maskMoveHide = false;

    void OnStart() override;
};

/// Slides to its place from beside it, each time it is switched on.
class MoveRollEffect : public Component {
    COMPONENT(MoveRollEffect, Component)
public:
    /// False on the way.
    bool IsEnded() const { return _isEnded; }
    /// Where it comes from, seen from where it rests.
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
