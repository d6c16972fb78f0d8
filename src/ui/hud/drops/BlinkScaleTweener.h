#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

/// Swells and shrinks as long as it is switched on: for marks that want attention.
class BlinkScaleTweener final : public Component {
    COMPONENT(BlinkScaleTweener, Component)

public:
    void OnEnabled() override;
    void OnDisabled() override { _scaleTween.Kill(); }

private:
    Vector3 scaleStart{1, 1, 1};
    Vector3 scaleEnd{1.5f, 1.5f, 1.5f};
    float time = 0.5f; ///< of one way
    Easing Ease;

    Tween _scaleTween;
};
