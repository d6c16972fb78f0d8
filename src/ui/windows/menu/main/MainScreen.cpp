/*
 * Keeps the buttons of the main tab in step with the player's progress, the league and the input
 * lock. Screen changes, league changes and direct calls lead to `ArrangeButtons`, which chooses
 * between the task button and the league button and then refreshes the play button.
 * `SetUpdateLock` holds these updates back, but a change of the input lock still reaches the play
 * button through `UpdatePlayLock`.
 */
#include "ui/windows/menu/main/MainScreen.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "foundation/GameTime.h"
#include "net/ServerLogs.h"
#include "profile/UserData.h"
#include "profile/locations/UserLocations.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsHolder.h"
#include "ui/hud/location/LocationLoader.h"
#include "ui/hud/main/LeagueState.h"
#include "ui/hud/main/LocationQuestsButton.h"
#include "ui/hud/main/RoyalLeagueButton.h"
#include "ui/hud/main/StartLevelButton.h"
#include "ui/windows/menu/places/NewLocationWindow.h"
#include "ui/windows/menu/tasks/TasksNewPage.h"
#include "ui/windows/menu/tasks/TasksNewWindow.h"

COMPONENT_FIELDS(MainScreen, FIELD(_btnPlay), FIELD(BtnTasksNew), FIELD(buttonRoyalLeague),
                 FIELD(_btnSettings));

StartLevelButton* MainScreen::BtnPlay() const {
    return _btnPlay;
}

/// `_isHeld` ignores locks of the input that are shorter than this many seconds. They would only make the
/// play button flicker.
static constexpr float NoticedSeconds = 0.25f;

void MainScreen::OnStart() {
    _btnPlay->SetOnClick([] { Game::TryStartLevel(); });
    _btnSettings->SetOnClick([] { WindowsHolder::Open("SettingsWindow"); });
    BtnTasksNew->SetOnClick(this, &MainScreen::OnTasksClick);
    Game::Locker->IsLocked.Subscribe(this, [this](bool isLocked) {
        // Updates at once, because the two keys that `UpdatePlayLock` checks count without a
        // delay. `_isHeld` still has its old value here.
        UpdatePlayLock();
        // Each change restarts the wait, so `_isHeld` takes over only a state that has lasted 0.25
        // seconds. For example, a lock released after 0.1 seconds never gets into `_isHeld`,
        // because its pending call is killed here.
        _change.Kill();
        _change = DelayedCall::Tied(this, NoticedSeconds, [this, isLocked] {
            _isHeld = isLocked;
            UpdatePlayLock();
        });
    });
    Game::Windows->CurrentScreen.Subscribe(this, [this](const Ref<AbstractWindow>&) { UpdateButtons(); });
    // Checks the league each second, because seasons begin and end at fixed times.
    const auto league = [] {
        const LeagueState now = LeagueState::Now();
        return std::tuple(now.IsInLeague, now.IsActive, now.Open.has_value());
    };
    // `shown` lives in the mutable lambda and starts with the present state. `exchange` stores the
    // new state while it returns the old one, so one change leads to one update.
    GameTime::EverySecond(this, [this, league, shown = league()]() mutable {
        if (const auto now = league(); std::exchange(shown, now) != now) UpdateButtons();
    });
}

void MainScreen::OnTasksClick() {
    ServerLogs::ZonesClick(Game::User->Level());
    const UserLocation* location = Game::User->Locations->Current;
    // A location that can advance leads to the next one. A finished one that can't advance only
    // refreshes the buttons.
    if (location->CanAdvance())
        NewLocationWindow::Of();
    else if (location->IsFinished)
        UpdateButtons();
    else
        TasksNewWindow::Of();
}

void MainScreen::ClickWayOn() {
    if (buttonRoyalLeague->Owner()->Active())
        buttonRoyalLeague->OnBtnClick();
    else if (BtnTasksNew->Owner()->Active())
        OnTasksClick();
}

void MainScreen::SetUpdateLock(bool locked) {
    _updateLock = locked;
    BtnTasksNew->SetUpdateLock(locked);
}

void MainScreen::UpdateButtons(bool fakeLocation) {
    if (ArrangeButtons()) BtnTasksNew->UpdateState(fakeLocation);
}

Promise<> MainScreen::UpdateButtonsAnim() {
    return ArrangeButtons() ? BtnTasksNew->UpdateStateAnim() : Promise<>::Resolved();
}

/// Locks or unlocks the play button. For example, the button is locked after the end of the player's league.
void MainScreen::UpdatePlayLock() {
    const bool isShowing = Game::Locker->IsLockedByKey(TasksNewPage::PURCHASE_LOCKER) ||
                           Game::Locker->IsLockedByKey(LocationLoader::QUEST_LOCK);
    const bool isOver = LeagueState::Now().IsOver();
    _btnPlay->SetLock(isShowing || _isHeld || isOver, !isOver);
}

bool MainScreen::ArrangeButtons() {
    // Without loaded user data, the lines below would have nothing to read. False also makes the
    // callers leave the task button alone.
    if (_updateLock || !Game::User || !Game::IsLoaded) return false;
    const LeagueState league = LeagueState::Now();
    const bool hasWork = Game::User->Locations->HasWork();
    // The league takes precedence over open work. Without work, the league button shows even if
    // the player is in no league.
    const bool showsTasks = hasWork && !league.IsInLeague;
    BtnTasksNew->Owner()->SetActive(showsTasks);
    buttonRoyalLeague->Owner()->SetActive(!showsTasks);

    UpdatePlayLock();
    if (league.IsInLeague)
        _btnPlay->UpdateButtonVisual(league);
    else
        _btnPlay->UpdateButtonVisual(Game::User->Level(), !hasWork && league.Open);
    return showsTasks;
}
