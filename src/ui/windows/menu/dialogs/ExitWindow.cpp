/*
 * Opens the quit dialog and binds its two buttons: one quits the game, the other just closes the
 * window.
 */
#include "ui/windows/menu/dialogs/ExitWindow.h"

#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsHolder.h"

COMPONENT_FIELDS(ExitWindow, FIELD(_title), FIELD(_desc), FIELD(_btnExit), FIELD(_btnCancel));
// Registers the opener by name during static initialization. The return type is spelled out
// because Of returns the derived class.
static const bool KNOWN =
    WindowsHolder::KnowOpener("ExitWindow", []() -> AbstractWindow* { return ExitWindow::Of(); });

ExitWindow* ExitWindow::Of() {
    return Game::Windows->ScreenChange<ExitWindow>(OtherWindows::Close,
                                                   [](ExitWindow* window) { window->Init(); });
}

void ExitWindow::Init() {
    _title->Set(Game::Localize("exit_title"));
    _desc->Set(Game::Localize("exit_desc"));
    SetUpButton(_btnExit, "yes", Game::Quit);
    SetUpButton(_btnCancel, "no", this, &ExitWindow::Close);
}
