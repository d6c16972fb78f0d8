/*
 * Turns the safe area into anchors that are shares of the screen's size, at creation and again at
 * each Screen::Changed.
 */
#include "engine/ui/SafeArea.h"

#include "engine/device/Screen.h"

COMPONENT_FIELDS(SafeArea);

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
    // Without offsets, the rectangle is exactly the one between the anchors.
    layout.position = layout.sizeOffset = {};
    Owner()->SetLayout(layout);
}
