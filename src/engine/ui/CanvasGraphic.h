#pragma once

#include "engine/draw/Graphic.h"
#include "engine/ui/LayoutTypes.h"

/// What is seen on a canvas and fills its object's rectangle. It may catch touches, seen or not; what it
/// leaves goes on to what lies below.
class CanvasGraphic : public Graphic, public HasWantedSize {
    COMPONENT(CanvasGraphic, Graphic)

public:
    bool catchesTouches = true;

    /// Whether a point of the object's own space belongs to it.
    virtual bool Covers(Vector2 point) const;
    WantedSize Wanted(Axis) const override { return {}; }

    void OnEnabled() override { MarkLayout(); }

protected:
    void MarkLayout();
};
