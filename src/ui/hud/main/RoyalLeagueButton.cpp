/*
 * Draws the player's league from snapshots and acts on taps. News about the leagues, enabling the
 * button and the end of a league all lead to UpdateState, which draws a new snapshot and restarts
 * a countdown. Each second the countdown either renews the texts or, if a league or season has
 * begun or ended, starts UpdateState again. A tap takes its own snapshot, so it acts on the
 * present state rather than the drawn one.
 */
#include "ui/hud/main/RoyalLeagueButton.h"

#include "core/Game.h"
#include "core/TextFormatting.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "events/GlobalData.h"
#include "events/leagues/GlobalLeague.h"
#include "events/leagues/GlobalLeagues.h"
#include "foundation/GameTime.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsHolder.h"
#include "ui/hud/main/LeagueState.h"
#include "ui/windows/events/cups/ChiefLeagueEnterWindow.h"
#include "ui/windows/events/cups/ChiefLeagueRankingWindow.h"

COMPONENT_FIELDS(RoyalLeagueButton, FIELD(progressView), FIELD(timerText), FIELD(textRank), FIELD(textSolo));

void RoyalLeagueButton::OnAwake() {
    SetOnClick(this, &RoyalLeagueButton::OnBtnClick);
    if (Game::Global && Game::Global->Leagues)
        Game::Global->Leagues->Updated.Add(this, [this] { UpdateState(); });
    Game::Windows->CurrentScreen.SubscribeChanges(this, [this](const Ref<AbstractWindow>& window) {
        window ? selectTween.Pause() : selectTween.Play();
    });
}

void RoyalLeagueButton::OnEnabled() {
    BasicButton::OnEnabled();
    UpdateState();
}

void RoyalLeagueButton::OnDisabled() {
    BasicButton::OnDisabled();
    _countdown.End();
}

void RoyalLeagueButton::UpdateState() {
    const LeagueState league = LeagueState::Now();
    Show(league);
    _countdown.End();
    // News can also arrive while the button is disabled; the countdown then waits for OnEnabled.
    if (!ActiveAndEnabled()) return;
    // A season may begin or end at any second, without an answer from the server.
    _countdown = GameTime::EverySecond(this, [this, wasActive = league.IsActive, wasOpen = !!league.Open] {
        const LeagueState now = LeagueState::Now();
        // If wasActive is true and the league's time runs out, the two differ, so the views are
        // swapped and a new countdown remembers the new state.
        now.IsActive == wasActive && !!now.Open == wasOpen ? ShowTexts(now) : UpdateState();
    });
}

void RoyalLeagueButton::Show(const LeagueState& league) {
    progressView->SetActive(league.IsActive);
    textSolo->Owner()->SetActive(!league.IsActive);
    // In a league, the button invites once the league's time is over; outside one, while Open
    // holds a season.
    SetInviteAnim(league.IsInLeague ? !league.IsActive : league.Open.has_value());
    ShowTexts(league);
}

void RoyalLeagueButton::ShowTexts(const LeagueState& league) {
    if (league.IsActive) {
        textRank->Set(Utils::Localize("rank_n", std::to_string(league.Rank)));
        timerText->Set(TextFormatting::GetCharNumericTime(league.TimeEnd - GameTime::Now(), true, 2));
    } else if (league.IsInLeague) {
        textSolo->Set(Game::Localize("finish_league"));
    } else {
        textSolo->Set(league.Open ? league.Open->Title() : Game::Localize("no_league"));
    }
}

void RoyalLeagueButton::OnBtnClick() {
    const LeagueState league = LeagueState::Now();
    // Any stands in when no season is Reached, so a player with an unfinished location can still
    // be told to update the game.
    const auto& season = league.Reached ? league.Reached : league.Any;
    if (league.IsActive) {
        ChiefLeagueRankingWindow::Of();
    } else if (league.IsInLeague) {
        SetLock(true);
        GlobalLeagues::Joined()->End().Finally(this, [this] {
            // The button may have been destroyed before the call ended.
            if (!Exists()) return;
            SetLock(false);
            UpdateState();
        });
    } else if (season && season->NeedsNewerGame()) {
        WindowsHolder::Open("ForcedUpdateWindow");
    } else if (league.Reached) {
        ChiefLeagueEnterWindow::Of(league.Reached->Id);
    } else {
        Utils::ShowFloatingText(Owner()->Position(), Game::Localize("no_league"));
    }
}
