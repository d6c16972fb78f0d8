#pragma once

#include "engine/scene/Object.h"

/// Keeps its object, usually a count, over a part of another rectangle, whatever that does.
class TextSmartAnchors : public Component {
    COMPONENT(TextSmartAnchors, Component)
public:
    bool anchorToSquare = true; ///< the part is measured as if the rectangle were shifted into a square
    Ref<Object> parent;
    Vector2 anchorMin;
    Vector2 anchorMax{1, 0.5f};

    void SetScales();
    void OnUpdate() override { SetScales(); }
};
