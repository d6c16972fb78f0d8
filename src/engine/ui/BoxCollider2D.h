#pragma once

#include "engine/scene/Component.h"

/// Implemented by components that react to a press on the BoxCollider2D of the same object. OnColliderDown is
/// called when the press begins, and OnColliderUp when it ends, wherever the pointer is then. In between,
/// OnColliderHold is called for each position of the pointer, and also while the pointer rests.
class ColliderHandler {
public:
    virtual void OnColliderDown() {}
    virtual void OnColliderHold() {}
    virtual void OnColliderUp() {}
    /// Called instead of OnColliderUp if the press must have no effect, such as when a window has opened over
    /// the pressed point.
    virtual void OnColliderLost() {}

protected:
    ~ColliderHandler() = default;
};

/// A box in the world that can be pressed, measured in its object's units. It can't be pressed where an
/// interface object that catches touches covers it.
class BoxCollider2D final : public Component {
    COMPONENT(BoxCollider2D, Component)

public:
    Vector2 size{1, 1};
    Vector2 offset;

    bool Contains(Vector2 world) const;

    /// The front box at a point of the world; null if there is none.
    static BoxCollider2D* At(Vector2 world);
    /// The front box under the pointer, as the main camera sees it; null if there is none.
    static BoxCollider2D* AtPointer();

    static void BeginFrame();
    static void RunStep();
};
