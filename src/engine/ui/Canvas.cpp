/*
 * Fits root canvases to the screen and passes a canvas's place in the drawing order to the objects
 * below it.
 */
#include "engine/ui/Canvas.h"

#include "engine/device/Screen.h"

COMPONENT_FIELDS(Canvas, FIELD(overrideSorting), FIELD(layer), FIELD(order));
COMPONENT_FIELDS(TouchReceiver);

void Canvas::SetPlace(SortingLayer newLayer, int newOrder) {
    overrideSorting = true;
    layer = newLayer;
    order = newOrder;
}

bool Canvas::IsRoot() const {
    const Object* parent = Owner()->Parent();
    return !parent || !parent->NearestAbove<Canvas>();
}

// Doesn't stop at the first canvas found, so the topmost one wins.
Canvas* Canvas::RootOf(const Object* object) {
    Canvas* root = nullptr;
    for (; object; object = object->Parent())
        if (auto* canvas = object->Get<Canvas>()) root = canvas;
    return root;
}

Vector2 Canvas::ReferenceSize() {
    return Screen::ReferenceSize;
}
float Canvas::ScaleFactor() {
    return Screen::PixelsPerUnit();
}

void Canvas::Apply(Subtree& below) const {
    // Other canvases leave the drawing order as it comes from above.
    if (overrideSorting || IsRoot()) below.PlaceCanvas({layer, order});
}

void Canvas::OnCreated() {
    if (!IsRoot()) return;
    FitScreen();
    Screen::Changed().Add(this, &Canvas::FitScreen);
}

void Canvas::FitScreen() {
    // Checked again at each change of the screen, because the canvas may have got a canvas above
    // it since its creation.
    if (!IsRoot()) return;
    Owner()->SetScale(WorldUnits);
    Owner()->SetLayout({.position = {}, .sizeOffset = Screen::CanvasSize()});
}
