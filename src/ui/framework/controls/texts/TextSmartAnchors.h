#pragma once

#include "engine/scene/Object.h"

/// Keeps its object over the same part of another object's rectangle, even if that one moves or changes its
/// size.
class TextSmartAnchors : public Component {
    COMPONENT(TextSmartAnchors, Component)
public:
    /// True to measure from the right or upper edge of the largest square in the rectangle's middle.
    bool anchorToSquare = true;
    Ref<Object> parent;
    Vector2 anchorMin;
    Vector2 anchorMax{1, 0.5f};

    void SetScales();
    void OnUpdate() override { SetScales(); }
};
