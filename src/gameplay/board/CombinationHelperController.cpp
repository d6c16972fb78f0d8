/*
 * Steers the hint by a single time, `_nextChange`, which OnFrame compares with the clock: on a
 * quiet board a hint appears after 3 seconds, goes at 7 and comes again at 10.
 */
#include "gameplay/board/CombinationHelperController.h"

#include "engine/time/Clock.h"
#include "engine/time/Streams.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/TouchController.h"
#include "gameplay/level/PlayfieldView.h"

CombinationHelperController::CombinationHelperController(PlayfieldView* playfieldView)
    : _playfieldView(playfieldView) {
    // Raised also when the board has come to rest.
    playfieldView->OnMoveEvent.Add(this, &CombinationHelperController::ResetHintTimer);
    Streams::EveryFrame(this, [this] { OnFrame(); }).Tie(playfieldView);
    ResetHintTimer();
}

void CombinationHelperController::ResetHintTimer() {
    _nextChange = Clock::Time() + HINT_DELAY_TIME;
    // OnFrame calls this in each frame while a booster waits for a cell, so the event is raised
    // only if a hint was really taken away.
    if (!_hint) return;
    _hint.reset();
    OnHint.Raise();
}

void CombinationHelperController::OnFrame() {
    // The cells framed would look like those that the booster is to hit.
    if (_playfieldView->TouchController()->IsAskedForCell()) return ResetHintTimer();
    if (Clock::Time() < _nextChange) return;
    if (_hint || _playfieldView->IsFinished() || _playfieldView->IsSuperBoomActive ||
        _playfieldView->IsLessonRunning() || !_playfieldView->IsAllActionsComplete())
        ResetHintTimer();
    else
        ShowHint();
}

void CombinationHelperController::ShowHint() {
    // Set before the search, so that a board without a candidate is searched again after 4 seconds
    // and not in each frame.
    _nextChange = Clock::Time() + ShowSeconds;
    const auto best = _playfieldView->CombinationFinder()->GetBestCandidate(_playfieldView->Grid());
    if (!best) return;
    // The candidate has const members and can't be assigned, only built anew.
    _hint.emplace(*best);
    OnHint.Raise();
}
