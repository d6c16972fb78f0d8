#include "engine/ui/Canvas.h"

#include "engine/device/Screen.h"

COMPONENT_FIELDS(Canvas, FIELD(overrideSorting), FIELD(layer), FIELD(order));
COMPONENT_FIELDS(TouchReceiver);
COMPONENT_FIELDS(SafeArea);

void Canvas::SetPlace(SortingLayer newLayer, int newOrder) {
    overrideSorting = true;
    layer = newLayer;
    order = newOrder;
}

bool Canvas::IsRoot() const {
    const Object* parent = Owner()->Parent();
    return !parent || !parent->NearestAbove<Canvas>();
}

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
    if (overrideSorting || IsRoot()) below.PlaceCanvas({layer, order});
}

void Canvas::OnCreated() {
    if (!IsRoot()) return;
    FitScreen();
    Screen::Changed().Add(this, &Canvas::FitScreen);
}

void Canvas::FitScreen() {
    if (!IsRoot()) return;
    Owner()->SetScale(WorldUnits);
    Owner()->SetLayout({.position = {}, .sizeOffset = Screen::CanvasSize()});
}

void SafeArea::OnCreated() {
    Fit();
    Screen::Changed().Add(this, &SafeArea::Fit);
}

void SafeArea::Fit() {
    const Rect area = Screen::SafeArea();
    const Vector2 whole(Screen::Width(), Screen::Height());
    Layout2D layout = Owner()->Layout();
    layout.anchorMin = {area.x / whole.x, area.y / whole.y};
    layout.anchorMax = {area.Right() / whole.x, area.Top() / whole.y};
    layout.position = layout.sizeOffset = {};
    Owner()->SetLayout(layout);
}
