/*
 * Shows a failed level and leads either to another try or to the cancel callback. Both ways out
 * end in OnBeforeClose, which calls whatever is left in `Cancel`, so a path that must not count as
 * cancelling empties `Cancel` before it closes the window.
 */
#include "ui/windows/level/lose/LooseLevelScreen.h"

#include "config/SoundManager.h"
#include "config/levels/LevelData.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "profile/UserData.h"
#include "profile/UserWinBonusData.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/GameGoalView.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/level/LevelTitle.h"
#include "ui/windows/level/boosts/GameBoostScroll.h"
#include "ui/windows/level/panels/ColorableObject.h"
#include "ui/windows/level/warnings/LevelStakes.h"

COMPONENT_FIELDS(LooseLevelScreen, FIELD(Frame), FIELD(_goalTemplate), FIELD(_title), FIELD(_boostPanel),
                 FIELD(_btnContinue), FIELD(_boostScroll), FIELD(_bonusPanel), FIELD(loseLife));

LooseLevelScreen* LooseLevelScreen::Of(Keep<GameStats> stats, BoostsPanel::OnPlay onRestart,
                                       Callback<> onCancel) {
    return Game::Windows->ScreenChange<LooseLevelScreen>(OtherWindows::Close, [&](LooseLevelScreen* window) {
        // The fields come before Init, which reads `_stats` for the frame, the title and the
        // goals.
        window->_stats = stats;
        window->_onRestart = onRestart;
        window->Cancel = onCancel;
        window->Init();
    });
}

void LooseLevelScreen::Init() {
    if (Game::Sound) Game::Sound->PlaySoundLoseGame();
    _boostPanel->Init();
    _boostScroll->InitWithLevelBoosts();
    Frame->SetByLevel(_stats->LevelData);
    _title->Set(LevelTitle::ToPlay(*_stats->LevelData));
    ShowGoals();
    _btnContinue->SetText(Game::Localize("try_again"));
    _btnContinue->SetOnClick(this, &LooseLevelScreen::Retry);

    const UserWinBonusData& bonus = *Game::User->MouseBonus;
    // Shown when the progress has changed since it was last shown, or is full. With a maximum of
    // 5, progress 3 after a shown 2 appears, an unchanged 3 doesn't, and an unchanged 5 does.
    _bonusPanel->SetActive(bonus.Progress() != bonus.LastShownProgress || bonus.Progress() >= bonus.Max());
    loseLife->SetActive(LevelStakes::CostsLife(*_stats));
}

void LooseLevelScreen::ShowGoals() {
    std::vector<GameGoal*> goals = _stats->GetGoalsForGrid(0);
    // When the grid's list leaves goals out, one table cloth goal is put in front of it. The list
    // holds plain pointers, so `_tableCloth` keeps that goal alive.
    if (goals.size() < _stats->Goals().size()) {
        _tableCloth = GameGoal::OfTableCloth(_stats);
        goals.insert(goals.begin(), _tableCloth.get());
    }
    for (GameGoal* goal : goals) CopyOfPrototype(_goalTemplate.Get())->SetGoal(goal, true);
}

void LooseLevelScreen::Retry() {
    if (IsClosing()) return;
    Cancel = nullptr; // must come first, because the restart can close this window
    _boostPanel->Play(_onRestart);
    Close();
}

void LooseLevelScreen::ForceClose() {
    // Emptied so that a forced close doesn't report a cancel.
    Cancel = nullptr;
    AbstractWindow::ForceClose();
}

void LooseLevelScreen::OnBeforeClose() {
    Utils::DOFade(_bonusPanel, 0, 0.25f);
    // `Cancel` is emptied before the call, so the callback runs at most once even if it closes the
    // window again. After Retry it is already empty, and the call must then do nothing.
    std::exchange(Cancel, nullptr)();
}
