/*
 * Exchanges the chips of two neighbouring cells, for the player or in the background. A player's
 * swap goes from `Run`, which keeps one shared promise, to `Play`, which moves the chips with
 * `Swap` and asks the combination finder for a match. After a match `EndCollecting` takes over,
 * otherwise a second `Swap` brings the chips back. A background swap uses the same `Swap` but
 * leaves the shared promise alone. While chips travel, flags on both cells make `CanSwap` refuse
 * them.
 */
#include "gameplay/board/SwapController.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "engine/time/ObjectTweens.h"
#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/level/PlayfieldView.h"

#include <cstdlib>

namespace {
bool CanBeSwapped(const ChipBaseView& chip) {
    return !chip.LockedForMoving && !chip.IsDestroyed() && chip.MovableByUser();
}

// Accepts a null cell, an empty cell and a chip without a move controller, so callers can pass on
// what they have found without a test.
void CheckMove(const CellView* cell) {
    if (const ChipBaseView* chip = cell ? cell->Chip() : nullptr)
        if (chip->MoveController()) chip->MoveController()->CheckMove(false);
}

/// Locks a chip during the animation of its swap.
class TravelLock {
public:
    // Keeps the destroying lock from before the swap, because the destructor must bring back that
    // state and not simply clear the flag.
    explicit TravelLock(ChipBaseView* chip)
        : _chip(chip)
        , _wasLockedForDestroying(chip && chip->WasLockedForDestroyingBeforeSwap()) {
        if (_chip) _chip->LockedForDestroying = _chip->LockedForMoving = true;
    }
    TravelLock(const TravelLock&) = delete;
    // Runs at the end of the animation, also when `Swap` leaves by an exception. A chip that was
    // destroyed on the way is left alone.
    ~TravelLock() {
        if (!_chip || _chip->IsDestroyed()) return;
        _chip->LockedForMoving = false;
        _chip->LockedForDestroying = _wasLockedForDestroying;
    }

private:
    Ref<ChipBaseView> _chip;
    bool _wasLockedForDestroying;
};
} // namespace

// The first cell must have a chip. The second may be without one, unless a chip is already awaited
// there.
bool SwapController::CanSwap(const CellView* cellFrom, const CellView* cellTo) {
    if (!cellFrom || !cellTo || cellFrom->LockedForMovingTo || cellTo->LockedForMovingTo) return false;
    if (cellFrom->IsEmpty() || cellTo->IsEmpty() || cellFrom->ChipTop() || cellTo->ChipTop()) return false;
    if (!cellFrom->Chip() || !CanBeSwapped(*cellFrom->Chip())) return false;
    if (cellTo->Chip() ? !CanBeSwapped(*cellTo->Chip()) : cellTo->IsAwaited()) return false;
    // The steps along both axes must add up to 1. Cells (2, 3) and (3, 3) give 1 and pass; the
    // diagonal (2, 3) and (3, 4) gives 2, and a cell with itself gives 0.
    return std::abs(cellFrom->X() - cellTo->X()) + std::abs(cellFrom->Y() - cellTo->Y()) == 1;
}

Promise<> SwapController::Run(CellView* cellFrom, CellView* cellTo, Told onCollectStart, Told onCollectEnd) {
    // The caller gets the promise of the swap in progress, and its own two callbacks are dropped.
    if (IsRunning()) return _currentRunning;
    _currentRunning = Promise<>::Pending();
    // This copy still stands for the present swap if `_currentRunning` has been replaced by the
    // time `Play` returns.
    const Promise<> running = _currentRunning;
    if (CanSwap(cellFrom, cellTo))
        Play(cellFrom, cellTo, std::move(onCollectStart), std::move(onCollectEnd));
    else
        running.Reject();
    return running;
}

Promise<> SwapController::Play(Ref<CellView> cellFrom, Ref<CellView> cellTo, Told onCollectStart,
                               Told onCollectEnd) {
    const Promise<> running = _currentRunning;
    RunningAction action(_playfieldView, SWAP_ACTION);
    co_await Swap(cellFrom, cellTo);

    const auto collecting =
        _playfieldView->CombinationFinder()->CheckForCollect(cellFrom, cellTo, onCollectStart);
    if (collecting.found) {
        // Not awaited: the player's swap counts as done once a match is found, so the next one can
        // begin while the hits are still going on. `onCollectEnd` is called later, from
        // `EndCollecting`.
        EndCollecting(collecting.complete, cellFrom, cellTo, std::move(onCollectEnd));
        running.Resolve();
        co_return;
    }
    // Called before the chips travel back, not after.
    if (onCollectEnd) onCollectEnd(false);
    co_await Swap(cellFrom, cellTo);

    if (!GamePlayConst::IsHeadless() && Game::Sound) Game::Sound->PlaySoundWrongChipMove();
    action.Release();
    CheckMove(cellFrom);
    CheckMove(cellTo);
    CheckMove(cellFrom->GetFirstUpWithChip());
    // Two cells in the same column share the chips above them, so (2, 3) and (2, 4) need one
    // check, while (2, 3) and (3, 3) need one for each column.
    if (cellFrom->X() != cellTo->X()) CheckMove(cellTo->GetFirstUpWithChip());
    running.Reject();
}

Promise<> SwapController::EndCollecting(Promise<> complete, Ref<CellView> cellFrom, Ref<CellView> cellTo,
                                        Told onEnd) {
    co_await complete;
    for (const auto& cell : {cellFrom, cellTo}) {
        CheckMove(cell);
        if (cell) cell->CheckEmpty();
    }
    if (onEnd) onEnd(true);
}

// Doesn't ask `CanSwap` and doesn't set `_currentRunning`, so `IsRunning` doesn't report this swap
// and `Run` doesn't wait for it.
Promise<> SwapController::SwapOnBackground(CellView* from, CellView* to) {
    if (!from->Chip()) co_return;
    const Ref<CellView> cellFrom = from, cellTo = to;
    const RunningAction action(_playfieldView, BACKGROUND_SWAP_ACTION);
    co_await Swap(cellFrom, cellTo);
    _playfieldView->CombinationFinder()->CheckForCollect(cellFrom, cellTo, nullptr, false);
    CheckMove(cellFrom);
    CheckMove(cellTo);
}

Promise<> SwapController::Swap(Ref<CellView> cell1, Ref<CellView> cell2) {
    const Ref<ChipBaseView> chip1 = cell1->Chip(), chip2 = cell2->Chip();
    // Of two swapped bombs only the first is seen to move, because both go off in the cell of the second.
    const bool chip2Travels = chip2 && !(chip1 && chip1->IsCollectOnClick() && chip2->IsCollectOnClick());
    // Set before the first wait, so that `CanSwap` refuses both cells until the chips have
    // arrived.
    cell1->LockedForMovingTo = cell2->LockedForMovingTo = true;
    if (GamePlayConst::IsHeadless()) {
        cell2->SetChip(chip1);
        cell1->SetChip(chip2);
    } else {
        if (Game::Sound) Game::Sound->PlaySoundChipMove();
        const TravelLock lock1(chip1), lock2(chip2);
        // The cells exchange their chips before the animation begins; the chips get their new
        // positions only after it.
        cell2->SetChip(chip1);
        cell1->SetChip(chip2);
        const float seconds = GamePlayConst::TIME_SWAP_CHIPS();
        std::vector<Promise<>> travels;
        // The first chip can be null, too: when a swap with an empty cell is taken back, `cell1`
        // is the one without a chip.
        if (chip1)
            travels.push_back(LocalMoveTween(chip1->Owner(), Vector2(cell2->Position()), seconds).Ending());
        if (chip2Travels)
            travels.push_back(LocalMoveTween(chip2->Owner(), Vector2(cell1->Position()), seconds).Ending());
        co_await AllSettled(travels);
        if (!cell1 || !cell2) throw Rejection(); // the board was destroyed during the animation
    }
    if (chip1) chip1->SetPosition(cell2->Position());
    if (chip2Travels && chip2) chip2->SetPosition(cell1->Position());
    // The second bomb gets its new position without being moved on the screen, as it had no
    // animation.
    if (!chip2Travels && chip2) chip2->SetPositionWithoutChangeTransform(cell1->Position());
    cell1->LockedForMovingTo = cell2->LockedForMovingTo = false;
}

// `EitherWay` lets a waiting caller go on after a rejected swap, too, without having to catch
// anything.
Promise<> SwapController::OnComplete() const {
    return _currentRunning ? _currentRunning.EitherWay() : Promise<>::Resolved();
}
