/*
 * Opens the settings as a window that closes the others. The panel handles the switches and its
 * own buttons, and this window adds the buttons for the profile, the legal texts and the deletion
 * of the account.
 */
#include "ui/windows/menu/settings/SettingsWindow.h"

#include "config/Settings.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsHolder.h"
#include "ui/hud/profile/UserProfileButton.h"
#include "ui/windows/menu/account/DeleteUidConfirmScreen.h"
#include "ui/windows/menu/account/GDPRWindow.h"
#include "ui/windows/menu/settings/SettingsPanel.h"

COMPONENT_FIELDS(SettingsWindow, FIELD(_title), FIELD(_panel), FIELD(_btnChangeName), FIELD(_btnDelete),
                 FIELD(_btnPolicy), FIELD(_btnTermsOfUse));
// Registers the opener by name during static initialisation, before any window is needed.
static const bool KNOWN =
    WindowsHolder::KnowOpener("SettingsWindow", []() -> AbstractWindow* { return SettingsWindow::Of(); });

SettingsWindow* SettingsWindow::Of() {
    return Game::Windows->ScreenChange<SettingsWindow>(OtherWindows::Close,
                                                       [](SettingsWindow* window) { window->Init(); });
}

void SettingsWindow::Init() {
    _title->Set(Game::Localize("settings"));
    _panel->Init();
    // Despite the name of the field, this opens the profile and not NameChangeWindow.
    SetUpButton(_btnChangeName, "profile", [] { UserProfileButton::ShowProfile(true); });
    SetUpButton(_btnPolicy, "gdpr_term2", GDPRWindow::OpenPrivacyPolicy);
    SetUpButton(_btnTermsOfUse, "gdpr_term1", GDPRWindow::OpenTermsOfService);
    SetUpButton(_btnDelete, "delete_uid", [] { DeleteUidConfirmScreen::Of(); });
    // The configuration decides whether progress can be deleted. Otherwise the button is prepared
    // but hidden.
    _btnDelete->Owner()->SetActive(Game::Settings->CAN_DELETE_PROGRESS);
}
