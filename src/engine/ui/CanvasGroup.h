#pragma once

#include "engine/draw/SubtreeStyle.h"

/// Fades an interface object with everything below it, and says whether it can be used. Opacity 0 alone stops
/// no touches: blocksTouches does.
class CanvasGroup final : public SubtreeStyle {
    COMPONENT(CanvasGroup, SubtreeStyle)

public:
    float alpha = 1;
    bool interactable = true;
    bool blocksTouches = true;
    /// Groups above have no say below this one.
    bool ignoreParentGroups = false;

    /// Whether all groups above let the object's controls be used, and whether it may catch touches.
    static bool Interactable(const Object* object);
    static bool BlocksTouches(const Object* object);

    void Apply(Subtree& below) const override;
};
