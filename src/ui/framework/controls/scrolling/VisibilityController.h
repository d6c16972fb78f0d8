#pragma once

#include "engine/scene/Object.h"

class ScrollRect;

/// Something that needs to work only while it can be seen.
class VisibilityControlTarget {
public:
    /// What it was told last.
    virtual bool IsVisible() const = 0;
    virtual void OnVisible() = 0;
    virtual void OnInvisible() = 0;
    /// Whose rectangle counts.
    virtual Object* Transform() const = 0;

protected:
    ~VisibilityControlTarget() = default;
};

/// Tells its target, which lives on the same object, when it comes into view and when it leaves: on the
/// screen or, when it lies in one, in a scroll view. It looks only after the target has moved. Long lists
/// need none for each row: see ScrollViewAdvanced.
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
