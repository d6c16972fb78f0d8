/*
 * Asks for confirmation before the player leaves a level. Init shows the first warning, each press
 * of the button moves on to the next, and the press after the last one ends the level with the
 * result EXIT. The window also closes without ending anything when the board's super boom state
 * changes.
 */
#include "ui/windows/level/lose/LeaveLevelWindow.h"

#include "core/Game.h"
#include "engine/ui/Text.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/LevelScreens.h"
#include "gameplay/level/PlayfieldView.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsHolder.h"
#include "ui/windows/level/warnings/LevelEndWarnings.h"

COMPONENT_FIELDS(LeaveLevelWindow, FIELD(_title), FIELD(_btnLeave), FIELD(_warnings));

// Lets WindowsHolder open this window by its name.
static const bool KNOWN =
    WindowsHolder::KnowOpener("LeaveLevelWindow", []() -> AbstractWindow* { return LeaveLevelWindow::Of(); });

LeaveLevelWindow* LeaveLevelWindow::Of() {
    return Game::Windows->ScreenChange<LeaveLevelWindow>(OtherWindows::Close,
                                                         [](LeaveLevelWindow* window) { window->Init(); });
}

void LeaveLevelWindow::Init() {
    _title->Set(Game::Localize("leave_level"));
    _btnLeave->SetText(Game::Localize("leave"));
    _btnLeave->SetOnClick(this, &LeaveLevelWindow::OnButtonLeaveClick);
    _warnings->ShowNext();
    LevelScreens::CloseControls();
    // Closes the window so that the player sees the finale of a won level.
    if (PlayfieldView* board = Game::PlayField)
        board->IsSuperBoomActive.SubscribeChanges(this, [this](bool) { Close(); });
}

void LeaveLevelWindow::OnButtonLeaveClick() {
    // A press that brings up another warning is used up by it. With two warnings, Init shows the
    // first, the first press shows the second, and the second press leaves.
    if (IsClosing() || _warnings->ShowNext()) return;
    // A level that was won or lost meanwhile ends by itself.
    if (PlayfieldView* board = Game::PlayField;
        board && !board->IsFinished() && !board->Stats()->AllGoalsCompleted()) {
        board->OnEndBonusLevel();
        // The result must be in the stats before EndLevel receives them.
        board->Stats()->Result = GameResult::EXIT;
        Game::EndLevel(board->Stats());
    }
    Close();
}
