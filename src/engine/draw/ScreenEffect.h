#pragma once

#include "engine/draw/Bitmap.h"
#include "engine/scene/Component.h"

/// Changes the whole picture after it was drawn, such as a drop that bends what lies behind it. While one is
/// active the window takes over the full picture in every frame.
class ScreenEffect : public Component {
    COMPONENT(ScreenEffect, Component)

public:
    /// Both pictures have the same size; the result holds a copy of what was drawn.
    virtual void Apply(const Bitmap& drawn, Bitmap& result) = 0;

    void OnEnabled() override;
    void OnDisabled() override;
    static const std::vector<ScreenEffect*>& Active();
};

/// Magnifies what lies under a round lens; the middle is in pixels from the top left, a power of 0 changes
/// nothing and 1 makes the middle twice as large.
void BendThroughLens(const Bitmap& drawn, Bitmap& result, Vector2 middle, float radius, float power);
