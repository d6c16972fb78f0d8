/*
 * Raises a control by switching its canvas between two stored sortings. The constructor only
 * records and prepares, Place switches as often as needed, and PutBack undoes everything.
 */
#include "ui/hud/tutorials/LiftedControl.h"

#include "engine/scene/Object.h"
#include "ui/framework/controls/effects/Wigglers.h"

LiftedControl::LiftedControl(Object* control, bool isTouchable, int order)
    // A removed canvas stays in the list until the end of the frame, but doesn't count.
    : _hadCanvas(
          std::ranges::any_of(control->GetAll<Canvas>(), [](Canvas* each) { return !each->Removed(); }))
    , _above(true, SortingLayer::Foreground, order) {
    // May add a canvas, so `_hadCanvas` has to be determined before this.
    _canvas = control->GetOrAdd<Canvas>();
    _before = SortingOf(*_canvas);
    if (isTouchable) _receiver = control->Add<TouchReceiver>();
    _wiggler = control->Get<IconWiggler>();
    if (_wiggler) _wiggler->Stop();
}

std::tuple<bool&, SortingLayer&, int&> LiftedControl::SortingOf(Canvas& canvas) {
    // A tuple of references: assigning to it writes into the canvas, while storing it as a Sorting
    // copies the values.
    return {canvas.overrideSorting, canvas.layer, canvas.order};
}

void LiftedControl::Place(bool isUp) const {
    if (_canvas) SortingOf(*_canvas) = isUp ? _above : _before;
}

void LiftedControl::PutBack() const {
    Place(false);
    if (_receiver) _receiver->Remove();
    if (_wiggler) _wiggler->Play();
    if (_canvas && !_hadCanvas) _canvas->Remove();
}
