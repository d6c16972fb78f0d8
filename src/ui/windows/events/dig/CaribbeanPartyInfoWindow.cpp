/*
 * Shows the four rules, either as a lesson or as a plain page with a button to close it. The flag
 * WasCaribbeanTutorShown decides which, and closing the window sets it.
 */
#include "ui/windows/events/dig/CaribbeanPartyInfoWindow.h"

#include "events/UserEvent.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(CaribbeanPartyInfoWindow);

CaribbeanPartyInfoWindow* CaribbeanPartyInfoWindow::Of(const UserEvent* temple) {
    return Game::Windows->ScreenChange<CaribbeanPartyInfoWindow>(
        OtherWindows::Stay, [&](CaribbeanPartyInfoWindow* window) { window->Init(*temple); });
}

void CaribbeanPartyInfoWindow::Init(const UserEvent& temple) {
    SetTexts(temple.Title(), {Game::Localize("caribbean_info_1"), Game::Localize("caribbean_info_2"),
                              Game::Localize("caribbean_info_3"), Game::Localize("caribbean_info_4")});
    // The button is set up here only for a player who has seen the lesson.
    if (Game::User->Settings->WasCaribbeanTutorShown)
        SetUpButton(_continueButton, "continue", this, [this] { Close(); });
    else
        ShowAsLesson("CaribbeanPartyInfoWindow");
}

void CaribbeanPartyInfoWindow::OnClose() {
    // Set on closing and not on opening, so a lesson that is cut off before this point is not
    // marked as shown.
    Game::User->Settings->WasCaribbeanTutorShown = true;
}
