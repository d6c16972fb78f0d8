#pragma once

#include "engine/draw/Graphic.h"
#include "engine/ui/LayoutTypes.h"

/// The base class of graphics that are drawn on a canvas, such as images and texts. Touches go through a
/// graphic whose `catchesTouches` is off.
class CanvasGraphic : public Graphic, public HasWantedSize {
    COMPONENT(CanvasGraphic, Graphic)

public:
    bool catchesTouches = true;

    /// True if a point in the object's own coordinates counts as touching the graphic.
    virtual bool Covers(Vector2 point) const;
    WantedSize Wanted(Axis) const override { return {}; }

    void OnEnabled() override { MarkLayout(); }

protected:
    void MarkLayout();
};
