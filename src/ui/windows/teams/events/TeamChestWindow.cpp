/*
 * Shows how far the player's team has come in the team chest event, with a ranking of its members
 * below. Of() opens the window, and Init() draws it once and again on each update of the event.
 * Show() passes the event on to the progress view, which rebuilds its chests only if the
 * thresholds have changed and otherwise just refreshes them.
 */
#include "ui/windows/teams/events/TeamChestWindow.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "events/teams/UserEvents.h"
#include "foundation/Format.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/effects/TweenSliderFloat.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/teams/events/CheckpointChest.h"
#include "ui/windows/teams/events/TeamStandings.h"
#include "ui/windows/teams/team/CommunityView.h"

COMPONENT_FIELDS(TeamChestProgressView, FIELD(_progressBar), FIELD(_textTotal), FIELD(_filler),
                 FIELD(_chestTemplate));
COMPONENT_FIELDS(TeamChestWindow, FIELD(_progressView), FIELD(_playersView), FIELD(_team));

static const bool KNOWN = UserCommunityEventTeamChest::ShowWindow.Answer([] { TeamChestWindow::Of(); });

// Raises a positive score to at least an 80th of the total. With a total of 800, a score of 3
// gives 10, 25 stays 25 and 0 stays 0. Below a total of 80, the division gives 0 and the score is
// unchanged.
int TeamChestProgressView::ShownScore(int score, int total) {
    return score > 0 ? std::max(score, total / 80) : 0;
}

void TeamChestProgressView::Show(UserCommunityEventTeamChest* event) {
    // The last threshold is the full length of the bar, so the thresholds must be in ascending
    // order.
    const int total = event->ChestsValues.empty() ? 0 : event->ChestsValues.back();
    // Stores the new thresholds and compares the old ones with them in one step. The bar then
    // starts again from 0.
    if (std::exchange(_thresholds, event->ChestsValues) != event->ChestsValues) {
        _progressBar->SetupValues(0, static_cast<float>(total));
        _progressBar->Set(0, true);
        _chests.Fill(_chestTemplate, _thresholds,
                     [&](CheckpointChest* chest, int, int index) { chest->Init(event, index); });
    }
    _filler->SetActive(event->GroupScore > 0);
    _textTotal->Set(Format("{}/{}", event->GroupScore, total));
    // The text above has the real score; only the bar gets the raised one.
    _progressBar->Set(static_cast<float>(ShownScore(event->GroupScore, total)), false);
    for (CheckpointChest* chest : _chests) chest->OnProgressChanged();
    if (event->IsEventLocked()) Utils::SetDisabled(Owner(), false, true);
}

TeamChestWindow* TeamChestWindow::Of() {
    UserCommunityEventTeamChest* event = UserEvents::CommunityEventTeamChest();
    if (!event) return nullptr;
    return Game::Windows->ScreenChange<TeamChestWindow>(
        OtherWindows::Close, [&](TeamChestWindow* window) { window->Init(event); });
}

UserCommunityEventTeamChest* TeamChestWindow::Chest() const {
    return static_cast<UserCommunityEventTeamChest*>(Event());
}

void TeamChestWindow::Init(UserCommunityEventTeamChest* event) {
    Follow(event);
    Game::User->Community->OnCommunityExit.Add(this, &AbstractWindow::CloseWhenCan);
    _updates = event->OnUpdate.Add(this, [this] { Show(); });
    Show();
}

void TeamChestWindow::Show() {
    const GlobalCommunity* team = UserCommunity::OwnTeam();
    // A player without a team gets no team view, but the rest is still drawn.
    _team->Owner()->SetActive(team);
    if (team) _team->Init(team->Summary());
    _progressView->Show(Chest());
    _playersView->ShowMembers(*Chest(), "event_chest", "event_chest_hint_placereward");
}

void TeamChestWindow::OnTimer() {
    EventWindow::OnTimer();
    Chest()->UpdateParticipants();
}

void TeamChestWindow::OnClose() {
    _updates.End();
    // A forced closing, or one while the game isn't loaded, doesn't collect the rewards.
    if (Game::IsLoaded && !IsForced() && !Chest()->IsAvailable()) Chest()->GetEventEndRewards();
}
