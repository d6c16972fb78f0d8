/*
 * Opens the form that edits a team and closes it in one of three cases: the server has accepted
 * the changes, the player cancels, or the player no longer has the right to edit. The last case is
 * checked whenever the teams are updated and when the player leaves the team.
 */
#include "ui/windows/teams/team/CommunityEditWindow.h"

#include "core/Game.h"
#include "events/GlobalData.h"
#include "profile/UserData.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/teams/team/CommunityChooseEmblemWindow.h"
#include "ui/windows/teams/team/CommunityEditView.h"

COMPONENT_FIELDS(CommunityEditWindow, FIELD(_form), FIELD(_btnCancel));

CommunityEditWindow* CommunityEditWindow::Of(const GlobalCommunity& community) {
    const auto setUp = [&](CommunityEditWindow* window) {
        window->_form->Init(community, {window, [window] { window->CloseWhenCan(); }});
        SetUpButton(window->_btnCancel, "cancel", window, [window] { window->Close(); });
        Game::Global->Communities->Updated.Add(window, &CommunityEditWindow::CloseWithoutTheRight);
        Game::User->Community->OnCommunityExit.Add(window, &CommunityEditWindow::CloseWithoutTheRight);
    };
    return Game::Windows->ScreenChange<CommunityEditWindow>(OtherWindows::Stay, setUp);
}

void CommunityEditWindow::CloseWithoutTheRight() {
    const GlobalCommunity* team = UserCommunity::OwnTeam();
    const CommunityParticipant* me = team ? team->GetMe() : nullptr;
    // The role is read afresh from the player's own team at each event, so a demotion, a removal
    // and a missing team all lead past this line.
    if (me && me->CanEditCommunity()) return;
    // Without this, an open emblem chooser would stay behind after the form has closed.
    if (auto* chooser = Game::Windows->GetOpenWindow<CommunityChooseEmblemWindow>()) chooser->CloseWhenCan();
    CloseWhenCan();
}
