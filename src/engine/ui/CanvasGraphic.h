#pragma once

#include "engine/draw/Graphic.h"
#include "engine/ui/LayoutTypes.h"

/// The base class of everything that is drawn on a canvas in its object's rectangle. If `catchesTouches` is
/// set, the object gets the touches there, even if it is invisible. Otherwise, they reach what lies behind
/// it.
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
