#pragma once

#include "engine/scene/Object.h"

/// Keeps its object anchored to another object's rectangle, even if that one moves or changes its size.
class TextSmartAnchors : public Component {
    COMPONENT(TextSmartAnchors, Component)
public:
    /// True to move the object by half the difference between the width and the height of `parent`: to the
    /// left if the width is greater, and else down.
    bool anchorToSquare = true;
    Ref<Object> parent;
    Vector2 anchorMin;
    Vector2 anchorMax{1, 0.5f};

    void SetScales();
    void OnUpdate() override { SetScales(); }
};
