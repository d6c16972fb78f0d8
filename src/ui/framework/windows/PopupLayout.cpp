/*
 * Fits a panel to the canvas on every update, so it follows changes of the screen's size.
 */
#include "ui/framework/windows/PopupLayout.h"

#include "engine/device/Screen.h"

#include <algorithm>

COMPONENT_FIELDS(BasePopupLayout, FIELD(desiredWithd), FIELD(desiredHeight), FIELD(xMargins),
                 FIELD(yMargins));
COMPONENT_FIELDS(NotificationLayout);

void BasePopupLayout::OnUpdate() {
    const Vector2 screen = Screen::CanvasSize();
    // With a desired width of 800, a canvas width of 720 and xMargins of 20, the panel gets
    // min(800, 760) = 760. A negative margin keeps it inside the screen.
    Owner()->SetSizeOffset(
        {std::min(desiredWithd, screen.x + 2 * xMargins), std::min(desiredHeight, screen.y + 2 * yMargins)});
    Owner()->SetAnchoredPosition({0, yMargins});
}
