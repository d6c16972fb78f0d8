#pragma once

#include "engine/scene/Object.h"

/// `SetupAnchors` lets the active objects below this component's object stretch with their parents. Their
/// present positions and sizes don't change.
class ImageAnchorsScaler : public Component {
    COMPONENT(ImageAnchorsScaler, Component)
public:
    bool includeSelf = false;

    void SetupAnchors();
    static void SetupRect(Object* t);
};

class RectTransformUtils {
public:
    /// Makes the target a child of `parent`, and sets its anchors. The target's size is that of the area
    /// between the anchors plus `sizeDelta`. Returns the target.
    static Object* SetupAnchors(Object* target, Object* parent, Vector2 anchorMin, Vector2 anchorMax,
                                Vector2 sizeDelta);
};
