/*
 * Shows a team battle, running or finished, and redraws itself from the event's data. Of() opens
 * the window and Init() subscribes to the event; from then on, an update, a change of state or a
 * newly selected tab leads to Draw(). What Draw() shows depends on whether the battle is over and
 * on `_ratingType`, the selected tab, which also decides which reward the take button asks for.
 * After the battle, the take and continue buttons lead from tab to tab until no reward is due, and
 * OnClose() may then end the event.
 */
#include "ui/windows/teams/events/TeamBattleWindow.h"

#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "events/EventRewards.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "events/teams/UserEvents.h"
#include "profile/UserItems.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/windows/events/common/EventInfoWindow.h"
#include "ui/windows/teams/events/TeamStandings.h"
#include "ui/windows/teams/team/CommunityView.h"

COMPONENT_FIELDS(TeamBattleWindow, KEY("pages", _tabs), FIELD(_ratingView), FIELD(_animContainer),
                 FIELD(_endContainer), FIELD(_closeButton), FIELD(_team), FIELD(_placeText),
                 FIELD(_teamReward), FIELD(_infoButton), FIELD(_playButton), FIELD(_continueButton),
                 FIELD(_takeButton));

using enum TeamBattleWindow::TeamBattleRatingType;

// Registered during static initialization, so the event can have its window opened through
// ShowWindow without calling this class by name.
static const bool KNOWN = UserCommunityEventTeamBattle::ShowWindow.Answer([] { TeamBattleWindow::Of(); });

TeamBattleWindow* TeamBattleWindow::Of() {
    UserCommunityEventTeamBattle* event = UserEvents::CommunityEventTeamBattle();
    if (!event) return nullptr;
    return Game::Windows->ScreenChange<TeamBattleWindow>(
        OtherWindows::Close, [&](TeamBattleWindow* window) { window->Init(event); });
}

// The cast isn't checked. It relies on Init() having passed a team battle to Follow().
UserCommunityEventTeamBattle* TeamBattleWindow::Battle() const {
    return static_cast<UserCommunityEventTeamBattle*>(Event());
}

void TeamBattleWindow::Init(UserCommunityEventTeamBattle* event) {
    Follow(event);
    Game::User->Community->OnCommunityExit.Add(this, &AbstractWindow::CloseWhenCan);
    _infoButton->SetOnClick(this, [this] { OnBtnInfoClick(); });
    SetUpButton(_playButton, "play", this, [this] { OnBtnPlayClick(); });
    SetUpButton(_continueButton, "continue", this, [this] { OnBtnContinueClick(); });
    SetUpButton(_takeButton, "get_items", this, [this] { OnBtnTakeRewardClick(); });
    // The index of a page is cast to the enum, so the pages must be in its order: 0 is Clans, 1 is
    // Players. `_ratingType` has to be set before Draw(), which reads it for both the buttons and
    // the rows.
    _tabs.Init(this, {}, [this](Object*, bool isSelected, int index) {
        if (!isSelected) return;
        _ratingType = static_cast<TeamBattleRatingType>(index);
        Draw();
        _ratingView->ScrollToTop();
    });
    // Runs before the two subscriptions below, so a notification sent during this call doesn't
    // reach Draw() through them.
    event->CheckState();
    _updates = event->OnUpdate.Add(this, [this] { Draw(); });
    _states = event->State.Subscribe(this, [this](EventState) { Draw(); });
}

// --- What the window shows ---

void TeamBattleWindow::Draw() {
    const bool isOver = Battle()->IsOver();
    // After the battle, the back and close buttons are off, which leaves the take and continue
    // buttons as the way through the results.
    CanCloseByBackButton = !isOver || _hasTakingFailed;
    _closeButton->SetActive(CanCloseByBackButton);
    _animContainer->SetActive(!isOver);
    _endContainer->SetActive(isOver);
    _playButton->Owner()->SetActive(!isOver);
    // One of the three buttons is shown at a time: play during the battle, then take while the
    // selected tab has a reward due, otherwise continue.
    _takeButton->Owner()->SetActive(isOver && IsRewardDue());
    _continueButton->Owner()->SetActive(isOver && !IsRewardDue());

    if (const GlobalCommunity* team = UserCommunity::OwnTeam()) _team->Init(team->Summary());
    if (isOver) DrawResult();
    DrawStandings();
}

void TeamBattleWindow::DrawResult() {
    _placeText->Set(Utils::Localize("place_number", std::to_string(Battle()->TeamPlace())));
    const std::optional<ItemCount> reward = Battle()->TeamReward();
    // Hides the parent of the reward's view, so whatever else the parent holds disappears too.
    _teamReward->Owner()->Parent()->SetActive(reward.has_value());
    if (reward) _teamReward->SetItemCount(*reward);
}

void TeamBattleWindow::DrawStandings() {
    if (_ratingType == Players)
        return _ratingView->ShowMembers(*Battle(), "event_team_battle",
                                        "event_team_battle_hint_player_reward");
    std::vector<TeamStanding> lines;
    // The place is the position in the sorted list, so equal scores still get different places:
    // scores of 50, 50 and 30 become places 1, 2 and 3.
    for (const auto& [score, team] : Battle()->ScoreCommunitiesSorted)
        lines.push_back({.Place = static_cast<int>(lines.size()) + 1,
                         .Score = score,
                         .Team = team,
                         .Reward = Battle()->GetRewardForCommunity(team.Id, false),
                         .RewardHint = "event_team_battle_hint_community_reward"});
    _ratingView->Show(lines);
}

void TeamBattleWindow::OnTimer() {
    EventWindow::OnTimer();
    Battle()->UpdateParticipants();
}

// --- Taps on the window's buttons ---

void TeamBattleWindow::OnBtnInfoClick() {
    // The answer comes later, when this window may be gone already, hence the check of Exists().
    EventInfoWindow::Of(Battle()).Then(this, [this](bool wantsToPlay) {
        if (wantsToPlay && Exists()) Close();
    });
}

void TeamBattleWindow::OnBtnPlayClick() {
    Game::Windows->DispatchSomeWindowAction(this);
    Close();
    OffersController::TryOpenLevelEnterWindow();
}

bool TeamBattleWindow::IsRewardDue() const {
    return _ratingType == Clans ? Battle()->IsTeamRewardDue() : Battle()->IsOwnRewardDue();
}

// Leads from the team tab to the players' tab, and from there back only if the team reward is
// still due. Example: with both rewards due, taking the team's one selects Players, and taking the
// player's own one then closes the window.
void TeamBattleWindow::OnBtnContinueClick() {
    Game::Windows->DispatchSomeWindowAction(this);
    if (_ratingType == Clans) return SelectTab(Players);
    Battle()->IsTeamRewardDue() ? SelectTab(Clans) : Close();
}

void TeamBattleWindow::OnBtnTakeRewardClick() {
    Game::Windows->DispatchSomeWindowAction(this);
    (_ratingType == Clans ? Battle()->TakeCommReward() : Battle()->TakePartyReward())
        .Then(this,
              [this](const std::vector<ItemCount>& items) {
                  // Stands outside the check below, because the items have been granted even if
                  // the window is closing by now.
                  UserItems::DropItems(items, {}, true);
                  if (Exists() && !IsClosing()) OnBtnContinueClick();
              })
        .Catch(this, [this](const Failure&) {
            // Nothing sets this back, so the window stays closable after one failure. Draw() still
            // offers the take button if the reward is due, for another try.
            _hasTakingFailed = true;
            if (Exists() && !IsClosing()) Draw();
        });
}

void TeamBattleWindow::OnClose() {
    _updates.End();
    _states.End();
    // A battle with a reward left isn't ended, so the reward isn't dropped along with it. The
    // follow-up is tied to the battle instead of this window, which is closing.
    if (Game::IsLoaded && !IsForced() && !Battle()->IsAvailable() && !Battle()->HaveAnyRewardToTake())
        EventRewards::PrepareEnd(Battle()->EndTime)
            .Then(Battle(), [battle = Battle(), run = Battle()->EventId] {
                if (battle->EventId == run) battle->EndEvent(); // not if the next battle has begun meanwhile
            });
}
