#pragma once

#include "engine/scene/Object.h"

/// Sets the anchors of all active objects below its own, so that they stretch with their parents from then
/// on. Their present positions and sizes don't change.
class ImageAnchorsScaler : public Component {
    COMPONENT(ImageAnchorsScaler, Component)
public:
    bool includeSelf = false;

    void SetupAnchors();
    static void SetupRect(Object* t);
};

class RectTransformUtils {
public:
    /// Moves the target below `parent`, and sets its anchors. Its size is that of the area between the
    /// anchors plus `sizeDelta`. Returns the target.
    static Object* SetupAnchors(Object* target, Object* parent, Vector2 anchorMin, Vector2 anchorMax,
                                Vector2 sizeDelta);
};
