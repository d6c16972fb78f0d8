/*
 * Fits the invitation to a team event to whether the player has a team. The event's hooks,
 * answered in KNOWN, lead to Of(), which opens the window and calls Init(). From then on the
 * window follows the player's membership, and ShowWayToPlay() adapts the buttons and texts. Both
 * buttons close the window before the event goes on.
 */
#include "ui/windows/teams/events/CommunityEventEnterWindow.h"

#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "events/GlobalData.h"
#include "events/teams/UserCommunityEvent.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/OpenWindowUpdates.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/windows/level/panels/ColorableObject.h"

COMPONENT_FIELDS(CommunityEventEnterWindow, FIELD(_autoFindBtn));

static constexpr float HeightWithOneButton = 880, HeightWithTwoButtons = 950;

static void SelectTab(int index) {
    if (Game::HUD && Game::HUD->Content) Game::HUD->Content->MenuPanel->SelectTab(index);
}

// The array exists for its initialisation, which registers the answers. SelectTab() looks for the
// HUD only when an answer is called, and does nothing if there is none.
static const bool KNOWN[] = {
    UserCommunityEvent::ShowEnterWindow.Answer(
        [](UserCommunityEvent* event) { CommunityEventEnterWindow::Of(event); }),
    UserCommunityEvent::SelectTeamsTab.Answer([] { SelectTab(MenuSlider::TAB_COMMUNITY); }),
    UserCommunityEvent::SelectMainTab.Answer([] { SelectTab(MenuSlider::TAB_MAIN); }),
};

CommunityEventEnterWindow* CommunityEventEnterWindow::Of(UserCommunityEvent* userEvent) {
    return Game::Windows->ScreenChange<CommunityEventEnterWindow>(
        OtherWindows::Minimize, [&](CommunityEventEnterWindow* window) { window->Init(userEvent); });
}

UserCommunityEvent* CommunityEventEnterWindow::TeamEvent() const {
    // The cast isn't checked at run time. It relies on Of(), which accepts only team events.
    return static_cast<UserCommunityEvent*>(Event());
}

void CommunityEventEnterWindow::Init(UserEvent* userEvent) {
    EventEnterWindow::Init(userEvent);
    SetUpButton(_autoFindBtn, "auto_find_team", this, [this] { OnAutoFindClicked(); });
    // While the window is open, a team may accept the player's request to join it.
    OpenWindowUpdates::Follow(
        this, [] { return UserCommunity::OwnTeam() != nullptr; },
        [this](bool hasTeam) { ShowWayToPlay(hasTeam); });
}

void CommunityEventEnterWindow::ShowWayToPlay(bool hasTeam) {
    // Without a team, both buttons show and the main one says "continue". With a team, the main
    // one says "play" beside the hint if the event awaits it, else "continue" without the hint.
    const bool canJoin = hasTeam && Event()->AwaitsPlay();
    _autoFindBtn->Owner()->SetActive(!hasTeam);
    _frame->Owner()->SetHeight(hasTeam ? HeightWithOneButton : HeightWithTwoButtons);
    _joinHint->Owner()->SetActive(canJoin);
    _playBtn->SetText(Game::Localize(canJoin ? "play" : "continue"));
    _infoText->Set(
        hasTeam ? Event()->StartDesc()
                : Utils::Localize("community_event_start_no_community_desc", Game::Localize("continue")));
}

void CommunityEventEnterWindow::OnPlayButtonClicked() {
    Game::Windows->DispatchSomeWindowAction(this);
    Close();
    TeamEvent()->OnPlayBtnClick();
}

void CommunityEventEnterWindow::OnAutoFindClicked() {
    Game::Windows->DispatchSomeWindowAction(this);
    Close();
    UserCommunityEvent* event = TeamEvent();
    // The window has been closed by the time the answer arrives, so the callback is tied to the
    // event and captures nothing of the window.
    Game::Global->Communities->GetCommunityForOffer().Then(event,
                                                           [event] { event->SubscribeCheckCommunity(); });
}
