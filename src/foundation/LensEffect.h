#pragma once

#include "engine/draw/ScreenEffect.h"

/// A lens at the object's place, over everything that was drawn. It grows with the object's parent.
class LensEffect : public ScreenEffect {
    COMPONENT(LensEffect, ScreenEffect)
public:
    void Apply(DrawList& list) override;

private:
    float _power = 0.5f;
    float _radius = 0.037f; ///< a share of the picture's width
};
