/*
 * Opens a window that asks for an update when `Game::UpdateNeeded` fires, and puts this off while
 * no window can be created. The subscription and the registration of the opener are made by static
 * initialization.
 */
#include "ui/windows/menu/dialogs/ForcedUpdateWindow.h"

#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsHolder.h"

COMPONENT_FIELDS(ForcedUpdateWindow, FIELD(_attention), FIELD(_message), FIELD(_btn));

namespace {
/// Opens ForcedUpdateWindow. If no window can open now, tries again as soon as one can.
void TellToUpdate() {
    // A repeated signal ends here while the window is open, and so does a retry that comes too
    // late.
    if (!Game::Windows || Game::Windows->GetOpenWindow<ForcedUpdateWindow>()) return;
    // A null result means that no window could open now. The retry goes through the checks above
    // again, because the state may have changed.
    if (!ForcedUpdateWindow::Of()) WindowsController::RunWhenCreationAvailable([] { TellToUpdate(); });
}

const Subscription listening = Game::UpdateNeeded.Add(TellToUpdate);
const bool KNOWN = WindowsHolder::KnowOpener("ForcedUpdateWindow",
                                             []() -> AbstractWindow* { return ForcedUpdateWindow::Of(); });
} // namespace

ForcedUpdateWindow* ForcedUpdateWindow::Of() {
    return Game::Windows->ScreenChange<ForcedUpdateWindow>(
        OtherWindows::Close, [](ForcedUpdateWindow* window) { window->Init(); });
}

void ForcedUpdateWindow::Init() {
    CanClose = false;
    CanCloseByBackButton = false;
    _attention->Set(Game::Localize("update_game_title"));
    _message->Set(Game::Localize("update_game_desc"));
    SetUpButton(_btn, "update", Game::UpdateBuild);
}
