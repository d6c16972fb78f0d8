/*
 * Shows either the rankings or the level that unlocks them, decided anew each time the screen is
 * shown. When unlocked, RatingsMainView updates its tabs and picks a page if none is selected or
 * the selected one has gone. It also records that the player has seen the rankings, which
 * RatingsTab reads to take away its dot.
 */
#include "ui/windows/ratings/RatingsScreen.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "engine/ui/Text.h"
#include "events/ratings/GlobalContests.h"
#include "profile/GameChecks.h"
#include "profile/UserSettings.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/hud/menu/MenuSlider.h"

COMPONENT_FIELDS(RatingsMainView, FIELD(_pages));
COMPONENT_FIELDS(RatingsScreen, FIELD(MainView), FIELD(_lowLevelView), FIELD(_lowLevelText));

void RatingsScreen::OnShow() {
    MenuScreen::OnShow();
    // Until the checks exist, the rankings count as locked.
    const bool isAvailable = Game::Checks && Game::Checks->IsLeaderboardAvailable();
    MainView->Owner()->SetActive(isAvailable);
    _lowLevelView->SetActive(!isAvailable);
    if (isAvailable) return MainView->OnShow();
    _lowLevelText->Set(
        Game::Localize("ratings_need", {std::to_string(Game::Settings->LEVEL_NEED_LEADERBOARD)}));
}

void RatingsMainView::OnCreated() {
    const auto onTabSelect = [this](BasicButton* button, bool isSelected, int index) {
        // The tab that loses its selection is reported too, and its index must not overwrite the
        // new one.
        if (isSelected) _selectedTabIndex = index;
        TabPages::SetButtonSelected(button, isSelected, index);
    };
    _pages.Init(this, onTabSelect, {}, false);
}

void RatingsMainView::OnShow() {
    UpdateVisual();
    // Marks the rankings as seen when the screen is really selected, since OnShow() alone doesn't
    // prove that the player is looking at it.
    Owner()->NearestAbove<MenuSlider>()->WaitOnScreenSelect<RatingsScreen>().Then(this, [] {
        if (!Game::User->Settings->LeaderboardSeenAfterLevel)
            Game::User->Settings->LeaderboardSeenAfterLevel = true;
    });
}

// Must run again whenever the screen is shown, because the week's contest may have begun or ended
// since.
void RatingsMainView::UpdateVisual() {
    const UserContestBase* weekly = GlobalContests::Weekly();
    _pages.Tabs()[TAB_WEEKLY].Button->Owner()->SetActive(weekly);
    // -1 means that no page has been selected yet. The contest comes first if the player has the
    // level for it, otherwise the players.
    if (_selectedTabIndex < 0) return SelectTab(weekly && weekly->HaveLevel() ? TAB_WEEKLY : TAB_PLAYERS);
    // The contest's tab has just been hidden, so its page can't stay selected. Other selections
    // are kept.
    if (_selectedTabIndex == TAB_WEEKLY && !weekly) SelectTab(TAB_PLAYERS);
}
