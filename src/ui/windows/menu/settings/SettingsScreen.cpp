/*
 * Fills in the settings panel at the start, and refreshes its chat and team buttons when the
 * screen is shown, because the panel can outlive changes made elsewhere.
 */
#include "ui/windows/menu/settings/SettingsScreen.h"

#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/windows/menu/profile/NameChangeWindow.h"
#include "ui/windows/menu/settings/SettingsPanel.h"

COMPONENT_FIELDS(SettingsScreen, FIELD(_title), FIELD(_panel), FIELD(_btnChangeName));

void SettingsScreen::OnStart() {
    _title->Set(Game::Localize("settings"));
    _panel->Init();
    SetUpButton(_btnChangeName, "change_name", [] { NameChangeWindow::Of(); });
}

void SettingsScreen::OnShow() {
    MenuScreen::OnShow();
    _panel->CheckButtonsState();
}
