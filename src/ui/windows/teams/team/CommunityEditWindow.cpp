#include "ui/windows/teams/team/CommunityEditWindow.h"

#include "core/Game.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/teams/team/CommunityEditView.h"

COMPONENT_FIELDS(CommunityEditWindow, FIELD(_form), FIELD(_btnCancel));

CommunityEditWindow* CommunityEditWindow::Of(const GlobalCommunity& community) {
    const auto setUp = [&](CommunityEditWindow* window) {
        window->_form->Init(community, {window, [window] { window->CloseWhenCan(); }});
        SetUpButton(window->_btnCancel, "cancel", window, [window] { window->Close(); });
    };
    return Game::Windows->ScreenChange<CommunityEditWindow>(false, setUp, false);
}
