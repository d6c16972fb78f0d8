/*
 * Opens the window that reports a missing connection and fills it with texts. The button only
 * closes the window; the caller's callback is handed to OpenAlone.
 */
#include "ui/framework/windows/NoConnectionWindow.h"

#include "core/Game.h"
#include "core/GameLocalization.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(NoConnectionWindow, FIELD(_title), FIELD(_desc), FIELD(_btn));

void NoConnectionWindow::Of(Callback<> btnClickCallback, const Json::Map& addLogParams) {
    // Holds addLogParams by reference, so it may be called only before Of returns.
    const auto open = [&] {
        return Game::Windows->ScreenChange<NoConnectionWindow>(
            OtherWindows::Minimize, [](NoConnectionWindow* window) { window->Init(); }, addLogParams);
    };
    WindowsController::OpenAlone(NO_CONNECTION_WIN_LOCK, open, std::move(btnClickCallback));
}

void NoConnectionWindow::Init() {
    // Without a connection the texts may not have been loaded, so each has a fixed English
    // substitute.
    const bool hasTexts = Game::Localization && Game::Localization->LocalizationLoaded.IsResolved();
    if (_title) _title->Set(hasTexts ? Game::Localize("no_connection_title") : "Connection error");
    if (_desc) _desc->Set(hasTexts ? Game::Localize("no_connection_desc") : "Internet connection required");
    if (!_btn) return;
    _btn->SetText(hasTexts ? Game::Localize("ok") : "Ok");
    _btn->SetOnClick(this, [this] { Close(); });
}
