#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/LayoutTypes.h"

/// How an object's size follows what it holds.
enum class Fit { Unchanged, Least, Preferred };
ENUM_NAMES(Fit, ENUM_NAME(Unchanged), ENUM_NAME(Least), ENUM_NAME(Preferred));

/// Makes its object as large as its text, picture or children want.
class SizeFitter : public Component {
    COMPONENT(SizeFitter, Component)
public:
    Fit Width() const { return _width; }
    Fit Height() const { return _height; }
    void Set(Fit width, Fit height);
    /// False where the size is left as it is.
    bool Fitted(Axis axis, float& size) const;

    void OnEnabled() override;
    void OnRectChanged() override;

private:
    Fit _width = Fit::Unchanged;
    Fit _height = Fit::Unchanged;
};
