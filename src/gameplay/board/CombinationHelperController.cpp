#include "gameplay/board/CombinationHelperController.h"

#include "gameplay/board/CombinationFinder.h"
#include "gameplay/level/PlayfieldView.h"

CombinationHelperController::CombinationHelperController(PlayfieldView* playfieldView)
    : _playfieldView(playfieldView) {
    playfieldView->OnMoveEvent.Add(this, &CombinationHelperController::ResetHintTimer);
    ResetHintTimer();
}

bool CombinationHelperController::IsOff() const {
    return !_playfieldView || _playfieldView->IsFinished() || _playfieldView->IsSuperBoomActive;
}

void CombinationHelperController::Set(std::optional<CombinationCandidate> hint) {
    if (!_hint && !hint) return;
    _hint.reset();
    if (hint) _hint.emplace(*hint);
    OnHint.Raise();
}

void CombinationHelperController::ResetHintTimer() {
    _hintTimer.Kill();
    Set(std::nullopt);
    if (IsOff()) return;
    _hintTimer =
        DelayedCall::Tied(_playfieldView, HINT_DELAY_TIME, [self = Ref<CombinationHelperController>(this)] {
            if (self) self->ShowHint();
        });
    if (_playfieldView->IsAllActionsComplete() || std::exchange(_waitsForRest, true)) return;
    _playfieldView->OnAllActionsComplete().Then(this, [this] {
        _waitsForRest = false;
        ResetHintTimer();
    });
}

void CombinationHelperController::ShowHint() {
    if (IsOff()) return;
    if (!_playfieldView->IsAllActionsComplete()) return ResetHintTimer();
    auto best = _playfieldView->CombinationFinder()->GetBestCandidate(_playfieldView->Grid());
    if (!best) return; // the move that changes this begins to wait anew
    Set(std::move(best));
    _hintTimer =
        DelayedCall::Tied(_playfieldView, ShowSeconds, [self = Ref<CombinationHelperController>(this)] {
            if (self) self->ResetHintTimer();
        });
}
