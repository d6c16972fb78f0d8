#pragma once

#include "engine/ui/Canvas.h"

#include <tuple>

class IconWiggler;

/// Shows a control above the dark overlay of a tutorial, and keeps it from wiggling. PutBack restores the
/// control.
class LiftedControl {
public:
    LiftedControl(Object* control, bool isTouchable, int order);

    /// Draws the control above the overlay. If `isUp` is false, restores the control's former drawing order.
    void Place(bool isUp) const;
    void PutBack() const;

private:
    using Sorting = std::tuple<bool, SortingLayer, int>;
    static std::tuple<bool&, SortingLayer&, int&> SortingOf(Canvas& canvas);

    Ref<Canvas> _canvas;
    bool _hadCanvas;
    Sorting _before, _above;
    Ref<TouchReceiver> _receiver;
    Ref<IconWiggler> _wiggler;
};
