/*
 * Decides which part of the teams' tab is visible, and tells the chat when it is opened and
 * closed. CheckCommunityStatus() works everything out afresh from the connection, the availability
 * of teams and the membership, so the subscriptions in OnStart() just call it again. Only the
 * selection of the tab passes true, and _wasOpened pairs that with OnHide().
 */
#include "ui/windows/teams/team/TeamsScreen.h"

#include "core/Game.h"
#include "net/GameNetwork.h"
#include "profile/GameChecks.h"
#include "profile/UserData.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/BasicToggle.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/windows/teams/chat/ChatCommunityPanel.h"

COMPONENT_FIELDS(TeamsScreen, FIELD(_header), FIELD(_joinPanel), FIELD(_lowLevel), FIELD(_noConnection),
                 FIELD(_chatPanel));
COMPONENT_FIELDS(JoinCommunityPanel, FIELD(_pages));

void TeamsScreen::OnStart() {
    Game::User->Community->Updated.Add(this, [this] { CheckCommunityStatus(false); });
    if (Game::Network)
        Game::Network->Mode.SubscribeChanges(this, [this](GameMode) { CheckCommunityStatus(false); });
}

void TeamsScreen::CheckCommunityStatus(bool onShow) {
    if (!IsShowed) return;
    const bool isOnline = Game::Network && Game::Network->IsOnline();
    const bool isOpen = isOnline && Game::Checks->IsCommunityAvailable();
    const bool isMember = Game::User->Community->HasCommunity();
    // Exactly one of the four parts below is active. Online but with teams not yet available, for
    // example, isOpen is false and only _lowLevel shows, along with the header.
    _header->SetActive(!isOpen);
    _noConnection->SetActive(!isOnline);
    _lowLevel->SetActive(isOnline && !isOpen);
    _joinPanel->SetActive(isOpen && !isMember);
    _chatPanel->Owner()->SetActive(isOpen && isMember);
    if (onShow && isOpen && isMember) _chatPanel->OnShow();
}

void TeamsScreen::OnShow() {
    MenuScreen::OnShow();
    CheckCommunityStatus(false);
    // Being shown isn't yet being selected: the chat's OnShow() waits for the slider to select
    // this tab.
    Owner()->NearestAbove<MenuSlider>()->WaitOnScreenSelect<TeamsScreen>().Then(this, [this] {
        _wasOpened = true;
        CheckCommunityStatus(true);
    });
}

void TeamsScreen::OnHide() {
    MenuScreen::OnHide();
    // The exchange resets the flag, so a screen that is hidden before it was selected doesn't call
    // the chat.
    if (std::exchange(_wasOpened, false) && UserCommunity::OwnTeam()) _chatPanel->OnHide();
}

void JoinCommunityPanel::OnStart() {
    _pages.Init(this, OnTabSelect);
}

void JoinCommunityPanel::OnTabSelect(BasicButton* button, bool isSelected, int index) {
    auto* toggle = static_cast<BasicToggle*>(button);
    toggle->SetText(Game::Localize(index == 0 ? "join" : "create"));
    toggle->SetTouchable(!isSelected);
    toggle->SetValue(isSelected);
}
