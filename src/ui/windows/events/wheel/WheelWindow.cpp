/*
 * Opens the wheel window in place of the others and has its WheelGame fill the content as part of
 * opening.
 */
#include "ui/windows/events/wheel/WheelWindow.h"

#include "core/Game.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsHolder.h"
#include "ui/windows/events/wheel/WheelGame.h"

COMPONENT_FIELDS(WheelWindow, FIELD(_game));

// Defined only for its initializer, which registers the opener under the window's name.
static const bool KNOWN =
    WindowsHolder::KnowOpener("WheelWindow", []() -> AbstractWindow* { return WheelWindow::Of(); });

WheelWindow* WheelWindow::Of() {
    return Game::Windows->ScreenChange<WheelWindow>(OtherWindows::Close,
                                                    [](WheelWindow* window) { window->_game->Prepare(); });
}
