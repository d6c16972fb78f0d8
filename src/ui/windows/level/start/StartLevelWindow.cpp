/*
 * Lets the player prepare for a level and start it. `Of` stores the level and the play callback
 * before `Init`, which fills the window, picks one middle panel and starts a check of league and
 * race every second. Play clicks here and in the info window both end in `OnPlayClick`, which
 * closes the screens and hands the stored callback to the booster panel.
 */
#include "ui/windows/level/start/StartLevelWindow.h"

#include "config/Settings.h"
#include "config/levels/LevelData.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "foundation/AbstractAnimationController.h"
#include "net/ServerLogs.h"
#include "profile/UserData.h"
#include "profile/UserWinBonusData.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/windows/OpenWindowUpdates.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/level/TargetsPanel.h"
#include "ui/hud/main/LeagueState.h"
#include "ui/windows/events/races/BottomPanelRace.h"
#include "ui/windows/level/LevelTitle.h"
#include "ui/windows/level/bonus/BonusInfoWindow.h"
#include "ui/windows/level/boosts/GameBoostScroll.h"
#include "ui/windows/level/panels/ColorableObject.h"
#include "ui/windows/level/start/RewardMultiplierPanel.h"

COMPONENT_FIELDS(StartLevelWindow, FIELD(Frame), FIELD(BoostPanel), FIELD(BtnPlay), FIELD(BtnInfo),
                 FIELD(BtnClose), FIELD(MouseBonusPanel), FIELD(_title), FIELD(_mouseBonusNotAvailableText),
                 FIELD(BoostScroll), FIELD(_bonusMultiplierPanel), FIELD(_targetsPanel), FIELD(_mouse),
                 FIELD(_noBonusIcon), FIELD(BonusLevelPanel), FIELD(_mouseBonusNotAvailable),
                 FIELD(_racePanels), FIELD(BtnInfoInNotAvailable), FIELD(_noBonusFadeDuration));

StartLevelWindow* StartLevelWindow::Of(Keep<LevelData> level, BoostsPanel::OnPlay onPlayClick) {
    return Game::Windows->ScreenChange<StartLevelWindow>(OtherWindows::Close, [&](StartLevelWindow* window) {
        window->_level = level;
        window->_onPlayClick = onPlayClick;
        window->Init();
    });
}

void StartLevelWindow::Init() {
    Frame->SetByLevel(_level);
    _title->Set(LevelTitle::ToPlay(*_level));
    _bonusMultiplierPanel->Init(_level);
    BoostPanel->Init();
    BoostScroll->InitWithLevelBoosts();
    BtnPlay->SetText(Game::Localize("play"));
    BtnPlay->SetOnClick(this, &StartLevelWindow::OnPlayClick);
    BtnClose->SetOnClick(this, &StartLevelWindow::OnCloseClick);
    BtnInfo->SetOnClick(this, &StartLevelWindow::OnInfoClick);
    BtnInfoInNotAvailable->SetOnClick(this, &StartLevelWindow::OnInfoClick);
    CheckEvents();
    ShowMiddlePanel();
    OpenWindowUpdates::EverySecond(this, [this] {
        // Returning here keeps a window that is about to close from looking for a race.
        if (LeagueState::Now().IsOver()) return Close(); // the level is a round of this league
        // A race can begin while the window is open. Looking only while the container is empty
        // avoids adding a second panel for one already shown.
        if (_racePanels->Children().empty()) CheckEvents();
    });
}

/// Shows one of four panels, such as the goals or the mouse bonus. The template has all four hidden.
void StartLevelWindow::ShowMiddlePanel() {
    // The order of the cases matters: a bonus level wins over an available mouse bonus, and that
    // wins over both the goals and the hint about the bonus.
    if (_level->IsBonusLevel()) {
        BoostPanel->Owner()->SetActive(false); // no boosters can be taken into a bonus level
        return BonusLevelPanel->SetActive(true);
    }
    if (Game::User->MouseBonus->IsAvailable()) return ShowMouseBonus();
    // Players below this level see the goals and no word of the bonus. If the setting were 5, a
    // player at level 4 would get the goals, and one at level 5 without the bonus would get the
    // hint naming `MOUSE_BONUS_LEVEL`.
    if (Game::User->Level() < Game::Settings->LEVEL_MOUSE_BONUS_NOT_AVAILABLE) return ShowGoals();
    _mouseBonusNotAvailableText->Set(
        Game::Localize("mouse_bonus_level_hint", {std::to_string(Game::Settings->MOUSE_BONUS_LEVEL)}));
    _mouseBonusNotAvailable->SetActive(true);
}

void StartLevelWindow::ShowGoals() {
    std::vector<GameGoal*> goals;
    // `_goals` owns the goals and the local list only borrows them. Each goal has its own heap
    // allocation, so the pointers stay valid while `_goals` grows.
    for (const LevelGoal& goal : _level->Goals)
        goals.push_back(_goals.emplace_back(std::make_unique<GameGoal>(nullptr, goal)).get());
    _targetsPanel->Owner()->SetActive(true);
    _targetsPanel->Init(goals, 0);
}

void StartLevelWindow::ShowMouseBonus() {
    const bool isEmpty = Game::User->MouseBonus->IsEmpty();
    MouseBonusPanel->SetActive(true);
    _mouse->Play(isEmpty ? "angry" : "happy", true);
    _noBonusIcon->SetActive(isEmpty);
    // The icon grows from zero scale, so the empty bonus catches the eye as the panel appears.
    if (isEmpty) ScaleTween(_noBonusIcon, 1, _noBonusFadeDuration).From(Vector3()).Ease(Easing::InOutBack);
}

void StartLevelWindow::CheckEvents() {
    // Bonus levels show no race. Their container is not filled here, so the check every second
    // comes back to this condition and does nothing.
    if (!_level->IsBonusLevel()) BottomPanelRace::ShowCurrent(_racePanels);
}

void StartLevelWindow::OnInfoClick() {
    // Passing this window's own handler makes a start from the info window go through the same
    // lock, report and closing.
    BonusInfoWindow::Of(_level, {this, &StartLevelWindow::OnPlayClick});
}

void StartLevelWindow::OnPlayClick() {
    // A click can still arrive while the window closes, also from the info window, and must not
    // start the level twice.
    if (IsClosing()) return;
    BtnPlay->SetLock(true);
    Report("cnt");
    // Nothing waits for the returned promise: the booster panel is told to play right after the
    // closing has been requested.
    Game::Windows->CloseAllScreensPromise("");
    BoostPanel->Play(_onPlayClick);
}

void StartLevelWindow::OnCloseClick() {
    Report("close");
    Close();
}

void StartLevelWindow::Report(const char* button) const {
    // Clicks are logged only for the levels that `LevelTitle` counts as observed.
    if (LevelTitle::IsObserved(_level->Id)) ServerLogs::StartLevelClick(Game::User->Level(), button);
}

void StartLevelWindow::OnBeforeClose() {
    // The race panels get their own fade of a quarter of a second, started before the window
    // closes.
    Utils::DOFade(_racePanels, 0, 0.25f);
}
