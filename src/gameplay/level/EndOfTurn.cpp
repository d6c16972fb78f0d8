// The end of a turn: after each move, the level waits until the board rests, and then checks its goals.

#include "gameplay/level/PlayfieldView.h"

#include "config/SoundManager.h"
#include "config/levels/LevelData.h"
#include "core/Game.h"
#include "core/Screens.h"
#include "engine/core/Log.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/Streams.h"
#include "gameplay/board/CheckMoveEfficiencyHelper.h"
#include "gameplay/board/ChipsContainerView.h"
#include "gameplay/board/GridView.h"
#include "gameplay/board/SwapController.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/LevelScreens.h"
#include "gameplay/level/finale/SuperBoomController.h"

#include <algorithm>

namespace {
constexpr float RestPollSeconds = 0.5f;
constexpr float RestPollSecondsAtTheEnd = 0.1f;

constexpr const char* ShuffleAction = ChipsContainerView::ShuffleTag;
} // namespace

// With `removeMove` false, no move is spent and no attempt is saved, but the events are raised and
// the board is checked. RemoveCurrentAction uses this when the last action ends.
Promise<> PlayfieldView::OnMove(bool removeMove) {
    if (removeMove && !Level()->TimeLevel) _stats->OnMove();
    if (removeMove) SaveAttempt();
    OnMoveEvent.Raise();
    if (GridView* grid = Grid()) grid->OnMoveEvent.Raise();
    // Calls that come while a check still waits for rest share its promise, so that the goals
    // aren't checked twice for the same rest.
    if (!_waitsForRest) _afterRest = CheckAfterRest();
    return _afterRest;
}

Promise<> PlayfieldView::CheckAfterRest() {
    try {
        _waitsForRest = true;
        do {
            co_await OnAllActionsComplete();
        } while (Grid()->WakeStuckChips());
        // Cleared before the goals are checked, so that a move from here on starts a check of its
        // own.
        _waitsForRest = false;
        CheckGoals();
        co_await _swapController->OnComplete();
        co_await OnAllActionsComplete();
        // CheckGoals or another check during the two waits may have ended the level, and then no
        // further combination is needed.
        if (_isFinished) co_return;
        co_await ChipsContainer()->CheckForCombinationCandidate();
    } catch (...) {
        // The exception may come from the wait itself. If the flag stayed set, OnMove would never
        // start another check.
        _waitsForRest = false;
        if (IsGone() || _isFinished) co_return;
        if (const Failure failure = Failure::Current()) LogException("After a move", failure);
        LogMessage(Place() + ": no available moves");
        if (_touchController)
            Screens::ShowInfo(Game::Localize("no_moves_title"), Game::Localize("no_moves_text"),
                              Game::Localize("ok"));
        Finish(false);
    }
}

// --- How the level ends ---

void PlayfieldView::CheckGoals() {
    // The order of the cases matters: goals come before moves, so reaching the last goal with the
    // last move wins. A bonus level can only be won, and ends when the moves or the cashboxes run
    // out.
    if (IsGone() || _isFinished) return;
    if (_stats->IsBonusLevel()) {
        const bool cashboxesGone =
            _stats->HasCashBoxOnField && !_factory->GetChipsCount(CurrentGridIndex(), ChipType::CASHBOX);
        if (_stats->IsMovesOut() || cashboxesGone) Finish(true);
    } else if (_stats->AllGoalsCompleted()) {
        Finish(true);
    } else if (_stats->IsMovesOut()) {
        Finish(false);
    } else if (CurrentGridIndex() > 0 && _stats->IsCompletedForGrid(CurrentGridIndex())) {
        ChangeGrid();
    }
}

bool PlayfieldView::IsDecided() const {
    // Can be true before Finish is called, while the board is still moving.
    return _isFinished || (_stats && (_stats->IsMovesOut() || _stats->AllGoalsCompleted()));
}

Promise<> PlayfieldView::Finish(bool isWin) {
    // Set before anything else, because the finale takes time and checks that run meanwhile must
    // not finish the level again.
    _isFinished = true;
    _stats->Result = isWin ? GameResult::WIN : GameResult::LOSE;
    _stats->MovesReport = _moveEfficiencyHelper->MovesReport;
    _stats->MovesReportNeural = _moveEfficiencyHelper->MovesReportNeural;
    LevelScreens::CloseControls();
    if (isWin) {
        // All saving happens before the finale is awaited, so leaving the level during the finale
        // doesn't skip it.
        _stats->SaveMovesOnEnd();
        _stats->SaveCollectedChipsForOffer();
        _stats->SaveStats();
        if (Game::Sound) Game::Sound->PlaySoundTimerLoopStop();
        Chains.OnPlayerAction();
        co_await _superBoomController->Run();
    }
    // The playfield may have gone during the finale, and then nobody is told about the end.
    if (!IsGone()) OnLevelEnd.Raise();
}

// --- Coming to rest ---

void PlayfieldView::AddCurrentAction(ActionName name) {
    _currentActions.push_back(name);
}

void PlayfieldView::RemoveCurrentAction(ActionName name) {
    const auto found = std::ranges::find(_currentActions, name);
    if (found == _currentActions.end()) return;
    // Erases a single entry. An action that was added twice under one name needs two removals
    // before the board can rest.
    _currentActions.erase(found);
    // When the last action ends, the goals have to be checked again without a move of the player.
    // Headless boards and the shuffle don't trigger this.
    if (!_currentActions.empty() || GamePlayConst::IsHeadless() || name == ShuffleAction) return;
    OnMove(false);
}

bool PlayfieldView::IsAllActionsComplete() const {
    return _currentActions.empty() &&
           !_factory->AnyChip([](const ChipBaseView& chip) { return chip.IsBusy(); });
}

Promise<> PlayfieldView::OnAllActionsComplete() {
    while (!IsAllActionsComplete()) {
        // Everyone who waits shares one pending look, and each then tests the condition again, as
        // new actions may have begun.
        if (!_nextLook.IsPending()) _nextLook = WaitForNextLook();
        co_await _nextLook;
    }
}

Promise<> PlayfieldView::WaitForNextLook() {
    if (GamePlayConst::IsHeadless()) return Streams::NextFrame();
    // Looks more often once all goals are reached, so that the finale starts with less delay.
    return DelayedCall::Wait(_stats->AllGoalsCompleted() ? RestPollSecondsAtTheEnd : RestPollSeconds, this);
}

std::string PlayfieldView::DescribeRunningActions() const {
    std::string text = "CurrentActions = ";
    for (std::size_t i = 0; i < _currentActions.size(); ++i)
        text += (i ? ", " : "") + _currentActions[i].ToString();
    // Serves as a loop here: the callback returns false each time, so the search doesn't stop at
    // the first busy chip.
    _factory->AnyChip([&](const ChipBaseView& chip) {
        if (chip.IsBusy())
            text += "\n[S." + std::to_string(chip.Grid()->GridIndex()) + "] " + chip.ToString() + " is Busy";
        return false;
    });
    return text;
}

void PlayfieldView::LogAllForDebug() const {
    LogMessage(DescribeRunningActions());
}
