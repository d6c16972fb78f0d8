#pragma once

#include "engine/scene/Object.h"

/// Makes what was placed by hand stretch with its surroundings: everything below keeps its place and size for
/// now, and follows its parent from then on.
class ImageAnchorsScaler : public Component {
    COMPONENT(ImageAnchorsScaler, Component)
public:
    bool includeSelf = false;

    void SetupAnchors();
    static void SetupRect(Object* t);
};

class RectTransformUtils {
public:
    /// Moves the target under a parent, between these anchors and so much larger than they span; gives it
    /// back.
    static Object* SetupAnchors(Object* target, Object* parent, Vector2 anchorMin, Vector2 anchorMax,
                                Vector2 sizeDelta);
};
