#pragma once

#include "engine/scene/Object.h"

class ScrollRect;

/// An object that can rest while it is out of sight. A VisibilityController tells it when it appears or
/// disappears.
class VisibilityControlTarget {
public:
    /// True if `OnVisible` was called last, and not `OnInvisible`.
    virtual bool IsVisible() const = 0;
    virtual void OnVisible() = 0;
    virtual void OnInvisible() = 0;
    /// The object whose rectangle is checked.
    virtual Object* Transform() const = 0;

protected:
    ~VisibilityControlTarget() = default;
};

/// Tells its target when the target appears or disappears: in the given scroll view, or else on the screen.
/// Checks this whenever the target has moved.
class VisibilityController : public Component {
    COMPONENT(VisibilityController, Component)
public:
    void Init(VisibilityControlTarget* target, ScrollRect* scrollRect = nullptr);
    void Check();
    bool CheckIsVisible() const;

    void OnFixedStep() override;

private:
    VisibilityControlTarget* Target = nullptr;
    Ref<ScrollRect> myScroll;
};
