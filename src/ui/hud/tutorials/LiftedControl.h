#pragma once

#include "engine/ui/Canvas.h"

#include <tuple>

/// Shows a control above the dark overlay of a tutorial. For that, gives the control a Canvas, if it has
/// none, and a TouchReceiver if it shall take touches. PutBack restores the control.
class LiftedControl {
public:
    LiftedControl(Object* control, bool isTouchable, int order);

    /// Puts the control above the overlay, or, if `isUp` is false, back to its own position in the drawing
    /// order.
    void Place(bool isUp) const;
    void PutBack() const;

private:
    using Sorting = std::tuple<bool, SortingLayer, int>;
    static std::tuple<bool&, SortingLayer&, int&> SortingOf(Canvas& canvas);

    Ref<Canvas> _canvas;
    bool _hadCanvas;
    Sorting _before, _above;
    Ref<TouchReceiver> _receiver;
};
