#pragma once

#include "engine/scene/Object.h"

#include <optional>

// Interface objects that follow the size of another one, without changing their proportions.

/// As large as fits into the target.
class RectScalerToFit : public Component {
    COMPONENT(RectScalerToFit, Component)
public:
    Ref<Object> target;
    void ScaleToFit();
    void OnUpdate() override { ScaleToFit(); }
};

/// As small as covers the target.
class RectScalerToFill : public Component {
    COMPONENT(RectScalerToFill, Component)
public:
    Ref<Object> target;
    void ScaleToFill();
    void OnUpdate() override { ScaleToFill(); }
};

/// Makes what its layout holds smaller until all of it has room in the rectangle of the template: a server
/// may put any number of things into a pack.
class ShrinkToFit : public Component {
    COMPONENT(ShrinkToFit, Component)
public:
    void Fit();
    void OnUpdate() override {
        if (std::exchange(_isDue, false)) Fit();
    }
    void OnChildrenChanged() override { _isDue = true; }

private:
    std::optional<Vector2> _sizeOffset; ///< of the template
    bool _isDue = true;
};

/// Its own rectangle is what must be seen and fits into the target; a larger one around it covers the target.
class RectScalerToFillWithMinZone : public Component {
    COMPONENT(RectScalerToFillWithMinZone, Component)
public:
    void ScaleToFill();
    void OnUpdate() override { ScaleToFill(); }

private:
    Ref<Object> _selfMax;
    Ref<Object> _target;
};

/// Fits a picture into its own rectangle by the picture's size, and keeps it in the middle.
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
