#include "ui/framework/windows/NoConnectionWindow.h"

#include "core/Game.h"
#include "core/GameLocalization.h"
#include "engine/ui/Text.h"
#include "foundation/Utils.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(NoConnectionWindow, FIELD(_title), FIELD(_desc), FIELD(_btn));

void NoConnectionWindow::Of(Callback<> btnClickCallback, const ServerLogsParams::Map& addLogParams) {
    if (!Game::Windows) return WindowsController::RunWhenCreationAvailable(std::move(btnClickCallback));
    // Windows that may not close wait, perhaps for the very request that has failed: they stay below.
    Game::Windows->CloseAllScreens(NO_CONNECTION_WIN_LOCK);
    auto* window = Game::Windows->ScreenChange<NoConnectionWindow>(
        false, [](NoConnectionWindow* w) { w->Init(); }, true, addLogParams);
    if (!window) return WindowsController::RunWhenCreationAvailable(std::move(btnClickCallback));
    Game::Windows->AddNewWindowsCreationAvailableLockOnce(NO_CONNECTION_WIN_LOCK);
    window->ClosePromise.Then(window, [btnClickCallback] {
        Game::Windows->RemoveAllNewWindowsCreationAvailableLocks(NO_CONNECTION_WIN_LOCK);
        if (btnClickCallback) btnClickCallback();
    });
}

void NoConnectionWindow::Init() {
    const bool hasTexts = Game::Localization && Game::Localization->LocalizationLoaded.IsResolved();
    if (_title) _title->Set(hasTexts ? Utils::Localize("no_connection_title") : "Connection error");
    if (_desc) _desc->Set(hasTexts ? Utils::Localize("no_connection_desc") : "Internet connection required");
    if (!_btn) return;
    _btn->SetText(hasTexts ? Utils::Localize("ok") : "Ok");
    _btn->SetOnClick(this, [this] { Close(); });
}
