#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

/// Makes its object grow and shrink again and again while the component is enabled.
class BlinkScaleTweener final : public Component {
    COMPONENT(BlinkScaleTweener, Component)

public:
    void OnEnabled() override;
    void OnDisabled() override { _scaleTween.Kill(); }

private:
    Vector3 scaleStart{1, 1, 1};
    Vector3 scaleEnd{1.5f, 1.5f, 1.5f};
    float time = 0.5f; ///< seconds for growing, and as many for shrinking
    Easing Ease;

    Tween _scaleTween;
};
