#pragma once

#include "engine/scene/Component.h"

/// Components beside a BoxCollider2D hear of a press on it: when it begins, at every place on the pointer's
/// way (at least once a frame), and when it ends, wherever the pointer is then.
class ColliderHandler {
public:
    virtual void OnColliderDown() {}
    virtual void OnColliderHold() {}
    virtual void OnColliderUp() {}
    /// In place of the end: the press was cancelled, or something of the interface has come over the place
    /// where it began, such as a window or the input lock. Nothing may come of it.
    virtual void OnColliderLost() {}

protected:
    ~ColliderHandler() = default;
};

/// A box of the world, in its object's units. Any interface object under the pointer hides it. Boxes also
/// serve as plain sizes.
class BoxCollider2D final : public Component {
    COMPONENT(BoxCollider2D, Component)

public:
    Vector2 size{1, 1};
    Vector2 offset;

    bool Contains(Vector2 world) const;

    /// The front one at a point of the world; null if there is none.
    static BoxCollider2D* At(Vector2 world);
    /// The one under the pointer, seen through the main camera.
    static BoxCollider2D* AtPointer();

    static void BeginFrame();
    static void RunStep();
};
