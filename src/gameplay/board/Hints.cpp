#include "gameplay/board/Hints.h"

#include "engine/time/Clock.h"
#include "engine/time/Streams.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/TouchController.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/level/PlayfieldView.h"

CombinationHelperController::CombinationHelperController(PlayfieldView* playfieldView)
    : _playfieldView(playfieldView) {
    // OnMoveEvent is also raised when the board has come to rest, so the delay of a hint begins there.
    playfieldView->OnMoveEvent.Add(this, &CombinationHelperController::ResetHintTimer);
    Streams::EveryFrame(this, [this] { OnFrame(); }).Tie(playfieldView);
    ResetHintTimer();
}

void CombinationHelperController::ResetHintTimer() {
    _nextChange = Clock::Time() + HINT_DELAY_TIME;
    if (!_hint) return;
    _hint.reset();
    OnHint.Raise();
}

void CombinationHelperController::OnFrame() {
    // While the player chooses a cell for a booster, a hint would look like the booster's target.
    if (_playfieldView->TouchController()->IsAskedForCell()) return ResetHintTimer();
    // Removes the hint as soon as chips move. A swap raises OnMoveEvent only at its end.
    if (_hint && !_playfieldView->IsAllActionsComplete()) return ResetHintTimer();
    if (Clock::Time() < _nextChange) return;
    if (_hint || _playfieldView->IsFinished() || _playfieldView->IsSuperBoomActive ||
        _playfieldView->IsLessonRunning() || !_playfieldView->IsAllActionsComplete())
        ResetHintTimer();
    else
        ShowHint();
}

void CombinationHelperController::ShowHint() {
    _nextChange = Clock::Time() + ShowSeconds;
    const auto best = _playfieldView->CombinationFinder()->GetBestCandidate(_playfieldView->Grid());
    if (!best) return;
    _hint.emplace(*best);
    OnHint.Raise();
}

// --- Which move ---

std::optional<CombinationCandidate> CombinationFinder::GetBestCandidate(GridView* grid) const {
    const auto rankOf = [](const Combination& move) {
        if (move.Type == CombinationType::BOMB_SINGLE) return 0;
        if (move.Type == CombinationType::MATCH3) return 1;
        return static_cast<int>(move.Type) + (move.Type <= CombinationType::MATCH5 ? 100 : 0);
    };
    const Combination* best = nullptr;
    const Found moves = GetAllPossibleCombinations(grid);
    for (const CombinationPtr& move : moves) {
        // Leaves out swaps of a bomb with an ordinary chip, because a single bomb is shown as a tap.
        if (move->ToCell && !BombOf(move->FromCell) != !BombOf(move->ToCell)) continue;
        if (!best || rankOf(*move) > rankOf(*best)) best = move.get();
    }
    // `GetCandidate` also finds swaps into a cell without a chip.
    if (!best) return GetCandidate(grid);
    return CombinationCandidate(best->FromCell, best->ToCell, best->Chips);
}
