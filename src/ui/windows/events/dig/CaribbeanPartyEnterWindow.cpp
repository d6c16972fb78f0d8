/*
 * Opens the invitation when the event asks for it, and leads from the play button to the event's
 * main window.
 */
#include "ui/windows/events/dig/CaribbeanPartyEnterWindow.h"

#include "core/Game.h"
#include "events/dig/UserCaribbeanTemple.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(CaribbeanPartyEnterWindow);

// The initializer runs for its side effect: it registers the answer, so that the event can request
// this window without naming its class.
static const bool KNOWN = UserCaribbeanTemple::ShowEnter.Answer(
    [](UserTempleBase* dig) { return AbstractWindow::WhenClosed(CaribbeanPartyEnterWindow::Of(dig)); });

CaribbeanPartyEnterWindow* CaribbeanPartyEnterWindow::Of(UserTempleBase* dig) {
    return Game::Windows->ScreenChange<CaribbeanPartyEnterWindow>(
        OtherWindows::Close, [&](CaribbeanPartyEnterWindow* window) { window->Init(dig); });
}

void CaribbeanPartyEnterWindow::OnPlayButtonClicked() {
    Game::Windows->DispatchSomeWindowAction(this);
    _userEvent->StartEvent().Then(this, [this] {
        Close();
        // If the event isn't set up after the start, the invitation just closes.
        if (_userEvent->IsInited()) _userEvent->ShowMainWindow({});
    });
}
