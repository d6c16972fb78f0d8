#pragma once

#include "engine/scene/Object.h"

#include <optional>

// Components that adapt the size of interface objects to a given area, and keep their proportions.

/// Scales its object to the largest size that fits into the target.
class RectScalerToFit : public Component {
    COMPONENT(RectScalerToFit, Component)
public:
    Ref<Object> target;
    void ScaleToFit();
    void OnUpdate() override { ScaleToFit(); }
};

/// Scales its object to the smallest size that covers the whole target.
class RectScalerToFill : public Component {
    COMPONENT(RectScalerToFill, Component)
public:
    Ref<Object> target;
    void ScaleToFill();
    void OnUpdate() override { ScaleToFill(); }
};

/// Scales its object down until everything in its layout has room, but not below a fifth.
class ShrinkToFit : public Component {
    COMPONENT(ShrinkToFit, Component)
public:
    void Fit();
    void OnUpdate() override {
        if (std::exchange(_isDue, false)) Fit();
    }
    void OnChildrenChanged() override { _isDue = true; }

private:
    std::optional<Vector2> _sizeOffset; ///< the object's Object::SizeOffset before the first `Fit`
    bool _isDue = true;
};

/// Scales its object to the largest size that fits into the target. Then enlarges the object, if necessary,
/// until the area `_selfMax` around it covers the target.
class RectScalerToFillWithMinZone : public Component {
    COMPONENT(RectScalerToFillWithMinZone, Component)
public:
    void ScaleToFill();
    void OnUpdate() override { ScaleToFill(); }

private:
    Ref<Object> _selfMax;
    Ref<Object> _target;
};

/// Gives `target` the largest size that fits into this component's own object, and anchors it to the middle.
class ContentSizeScaler : public Component {
    COMPONENT(ContentSizeScaler, Component)
public:
    void Validate();
    void Validate(Object* t) {
        target = t;
        Validate();
    }
    void OnCreated() override { Validate(); }
    void OnRectChanged() override { Validate(); }

private:
    Ref<Object> target;
};
