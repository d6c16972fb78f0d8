#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/LayoutTypes.h"

/// How a SizeFitter sets a side of its object: not at all, or to the least or preferred size that the content
/// asks for.
enum class Fit { Unchanged, Least, Preferred };
ENUM_NAMES(Fit, ENUM_NAME(Unchanged), ENUM_NAME(Least), ENUM_NAME(Preferred));

/// Makes its object as large as its text, picture or children ask for.
class SizeFitter : public Component {
    COMPONENT(SizeFitter, Component)
public:
    Fit Width() const { return _width; }
    Fit Height() const { return _height; }
    void Set(Fit width, Fit height);
    /// Computes the object's size along an axis. False if the fitter doesn't change the size there.
    bool Fitted(Axis axis, float& size) const;

    void OnEnabled() override;
    void OnRectChanged() override;

private:
    Fit _width = Fit::Unchanged;
    Fit _height = Fit::Unchanged;
};
