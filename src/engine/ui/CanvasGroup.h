#pragma once

#include "engine/draw/SubtreeStyle.h"

/// Fades an interface object with everything below it, and can disable the controls there. With an opacity of
/// 0, the objects still catch touches, unless `blocksTouches` is off.
class CanvasGroup final : public SubtreeStyle {
    COMPONENT(CanvasGroup, SubtreeStyle)

public:
    float alpha = 1;
    bool interactable = true;
    bool blocksTouches = true;
    /// True if this object and those below it ignore the CanvasGroups further up. An opacity of 0 there still
    /// hides these objects.
    bool ignoreParentGroups = false;

    /// True if no CanvasGroup of the object or further up disables its controls. `BlocksTouches` tells in the
    /// same way whether the object may catch touches.
    static bool Interactable(const Object* object);
    static bool BlocksTouches(const Object* object);

    void Apply(Subtree& below) const override;
};
