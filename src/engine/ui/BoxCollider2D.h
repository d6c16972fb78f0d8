#pragma once

#include "engine/scene/Component.h"

/// Components beside a BoxCollider2D hear through this of a press on it, of every later frame in which it is
/// held, and of its end, wherever the pointer is then.
class ColliderHandler {
public:
    virtual void OnColliderDown() {}
    virtual void OnColliderHold() {}
    virtual void OnColliderUp() {}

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

    static void RunFrame();
};
