#pragma once

#include "engine/ui/Canvas.h"

#include <tuple>

/// A control that stands above a tutorial's shade. It needs a canvas of its own for that, and a receiver to
/// take touches there; PutBack leaves it as it was.
class LiftedControl {
public:
    LiftedControl(Object* control, bool isTouchable, int order);

    /// Above the shade, or for a while where it was.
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
