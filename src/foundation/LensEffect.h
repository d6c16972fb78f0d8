#pragma once

#include "engine/draw/ScreenEffect.h"

/// Bends the finished frame like a lens at the object's position. The lens grows with the scale of the
/// object's parent.
class LensEffect : public ScreenEffect {
    COMPONENT(LensEffect, ScreenEffect)
public:
    void Apply(DrawList& list) override;

private:
    float _power = 0.5f;
    float _radius = 0.037f; ///< share of the width of `Screen::ReferenceSize`
};
