/*
 * Moves a chip through the grid in steps, and keeps cells, locks and the chip's position in
 * agreement. `CheckMove` asks `TryNextStep` for a way. `StartStep` then claims the target through
 * `EnterTarget`, `OnUpdate` shifts the object frame by frame, and `Arrive` closes the step with
 * `EndStep` and asks again, until no way is left and `Land` follows. On a headless board,
 * `MoveForce` does a whole step at once. The subclasses decide where the chip fits, and which
 * cells it locks and leaves.
 */
#include "gameplay/board/ChipMoveControllerAbstract.h"

#include "engine/time/ObjectTweens.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/GamePlayConst.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(ChipMoveControllerAbstract);

void ChipMoveControllerAbstract::OnCreated() {
    _chip = Get<ChipBaseView>();
    _speed = GamePlayConst::FRAMES_MOVE_CHIP_START();
}

const Ref<GridView>& ChipMoveControllerAbstract::Grid() const {
    return _chip->Grid();
}

void ChipMoveControllerAbstract::OnMove() {
    OnMoved.Raise(_chip->Position());
}

// A chip in the middle of a step is locked, so the answer for it is false as well. On a headless
// board, a successful call has finished one step when it returns, and no further step follows by
// itself.
bool ChipMoveControllerAbstract::CheckMove(bool force) {
    if (!Grid() || (GamePlayConst::IsHeadless() && !force)) return false;
    if (_chip->LockedForMoving || _chip->IsDestroyed()) return false;
    if (_isMoving || TryNextStep()) return true;
    // A chip that can't go on may complete a match where it lies.
    if (!force) _chip->Playfield()->CombinationFinder()->CheckForCollectDelayed();
    return false;
}

// --- A step, frame by frame ---

Promise<> ChipMoveControllerAbstract::MoveTo(Vector2Int target) {
    if (GamePlayConst::IsHeadless()) {
        MoveForce(target);
        return Promise<>::Resolved();
    }
    StartStep(target);
    // `StartStep` only prepares the step. `Arrive` resolves the promise some frames later.
    _currentMovePromise = Promise<>::Pending();
    return _currentMovePromise;
}

void ChipMoveControllerAbstract::EnterTarget(Vector2Int target) {
    _target = target;
    _movingToCell = Grid()->GetCell(target);
    if (!_movingToCell) return;
    // Locks the cell first, because another chip could fall in when the present one is removed.
    LockTarget(true);
    // The chip may already hold this cell, and must not remove itself.
    if (ChipBaseView* present = _movingToCell->Chip(); present && present != _chip)
        present->RemoveWithCount(0);
    _movingToCell->SetChip(_chip);
}

void ChipMoveControllerAbstract::StartStep(Vector2Int target) {
    if (GamePlayConst::IsHeadless()) return MoveForce(target);
    _chip->LockedForMoving = true;
    _isMoving = true;
    _wasFreeCell = false;
    EnterTarget(target);
    _curMovingFrame = 0;
    // Covers the way in `_speed` frames. With 4 frames, a diagonal step of (1, -1) gives (0.25,
    // -0.25) per frame.
    _currentSpeed = Vector2(target - _chip->Position()) / static_cast<float>(_speed);
}

void ChipMoveControllerAbstract::OnUpdate() {
    // A timed move is driven by its tween, and a shift here would be added to it.
    if (!_isMoving || _isMovingByTime || _chip->IsDestroyed() || GamePlayConst::IsHeadless()) return;
    Owner()->SetLocalPosition(Owner()->LocalPosition() + Vector3(_currentSpeed));
    // Happens once per step, because `StartStep` resets the flag.
    if (!std::exchange(_wasFreeCell, true)) LeaveOldCells();
    if (++_curMovingFrame >= _speed) Arrive();
}

// The position is set first, because `OnMove` reports it. Listeners run while the chip is still
// locked, so a `CheckMove` from one of them returns false.
void ChipMoveControllerAbstract::EndStep(Vector2Int target) {
    _chip->SetPosition(target);
    OnMove();
    _chip->LockedForMoving = _chip->IsDestroyed();
    // `LockTarget` finds its cells through `_movingToCell`, so that is cleared afterwards.
    LockTarget(false);
    _movingToCell = nullptr;
    _isMoving = _isMovingByTime = false;
}

// The step must end before `CheckMove`, which refuses a locked chip. The promise stands for this
// step alone. It is resolved even if the chip falls on, but not before the next step has begun or
// the chip has landed.
void ChipMoveControllerAbstract::Arrive() {
    const Promise<> arrival = std::exchange(_currentMovePromise, nullptr);
    EndStep(_target);
    // Makes the next step shorter, so that a long fall speeds up. With a start of 8, a decrease of
    // 2 and a minimum of 4, the steps take 8, 6, 4 and 4 frames.
    if (_speed > GamePlayConst::FRAMES_MOVE_CHIP_START_MIN())
        _speed -= GamePlayConst::DECREASE_FRAMES_COUNT_ON_MOVE_CHIP();
    if (!CheckMove(false)) Land();
    if (arrival) arrival.ResolveOnce();
}

void ChipMoveControllerAbstract::Land() {
    // The next fall begins slowly again.
    _speed = GamePlayConst::FRAMES_MOVE_CHIP_START();
    _chip->OnDownAnimation();
}

// --- Other ways to move ---

Promise<> ChipMoveControllerAbstract::MoveToByTime(Vector2Int target, float time, float delay) {
    if (GamePlayConst::IsHeadless()) {
        MoveForce(target);
        co_return;
    }
    _chip->LockedForMoving = true;
    _isMoving = _isMovingByTime = true;
    EnterTarget(target);
    LeaveOldCells();
    co_await LocalMoveTween(Owner(), Vector2(target), time).Ease(Easing::InQuad).Delay(delay).Ending();
    EndStep(target);
    Land();
    // The chip may have arrived above a free cell, and then falls on from there.
    CheckMove(false);
}

// Doesn't call `EnterTarget`, so without a step under way there is no `MovingToCell()` and nothing
// to lock. The old cell is left before the target is filled; otherwise a move onto the same cell
// would clear it again.
void ChipMoveControllerAbstract::MoveForce(Vector2Int target) {
    _chip->LockedForMoving = true;
    _isMoving = true;
    LeaveOldCells();
    if (CellView* cell = Grid()->GetCell(target)) cell->SetChip(_chip);
    EndStep(target);
}

/// False if the chip must stay in this cell, because it lies at the bottom of a column or not in the main
/// layer.
bool ChipMoveControllerAbstract::MayLeave(const CellView* cell) const {
    return !cell || (!cell->IsBottom() && cell->ChipBottom() != _chip && cell->ChipTop() != _chip &&
                     cell->ChipBottomHidden() != _chip);
}

// --- One cell ---

COMPONENT_FIELDS(ChipMoveController);

// Straight down comes first, then right, then left. From (3, 5), the targets are (3, 4), (4, 4)
// and (2, 4).
bool ChipMoveController::TryNextStep() {
    if (!GamePlayConst::IsHeadless()) Grid()->WakeBears();
    const bool slides = ChipTypeUtils::IsColor(_chip->Type()) || ChipTypeUtils::IsBomb(_chip->Type());
    for (const int side : {0, 1, -1}) {
        if (side != 0 && !slides) break;
        if (!CanMoveDownTo(side)) continue;
        // Goes one cell even if `IsWayFree` looked past holes. The chip then continues from the
        // hole.
        StartStep(_chip->Position() + Vector2Int{side, -1});
        return true;
    }
    return false;
}

void ChipMoveController::LockTarget(bool locked) {
    if (MovingToCell()) MovingToCell()->LockedForMovingTo = locked;
}

void ChipMoveController::LeaveOldCells() {
    // Clears the cell only while it holds this chip, so that another chip there isn't lost.
    if (CellView* cell = _chip->Cell(); cell && cell->Chip() == _chip) cell->SetChip(nullptr);
}

// A diagonal fall has more conditions than a straight one: the neighbouring column must have room,
// and must not be able to refill itself from above.
bool ChipMoveController::CanMoveDownTo(int deltaX) const {
    if (!IsWayFree(deltaX)) return false;
    const CellView* own = _chip->Cell();
    if (_chip->LockedForMoving || _chip->IsDestroyed() || !MayLeave(own)) return false;
    if (own && own->IsHeldByHoney()) return false;
    if (deltaX == 0) return true;
    const Vector2Int beside = _chip->Position() + Vector2Int{deltaX, 0};
    // Not null, because `IsWayFree` has already checked this cell.
    const CellView* target = Grid()->GetCell(beside + Vector2Int{0, -1});
    return HasRoomBelow(beside) && IsBlockedAbove(beside) && !target->IsFill() && !target->LockedForMovingTo;
}

/// True if the next cell in this direction and any holes before it are free. A cell in which new chips appear
/// doesn't count as free.
bool ChipMoveController::IsWayFree(int deltaX) const {
    const Vector2Int step{deltaX, -1};
    // Holes are passed in the direction of the step, so diagonally for a slide. A missing cell
    // ends the search.
    for (Vector2Int place = _chip->Position() + step;; place += step) {
        const CellView* cell = Grid()->GetCell(place);
        if (!cell || cell->Chip() || cell->LockedForMovingTo || cell->IsFill()) return false;
        if (!cell->IsEmpty()) return true;
    }
}

// Unlike `IsWayFree`, this looks straight down. It passes holes and locked cells, and stops at the
// first chip.
bool ChipMoveController::HasRoomBelow(Vector2Int place) const {
    for (--place.y;; --place.y) {
        const CellView* cell = Grid()->GetCell(place);
        if (!cell || cell->Chip()) return false;
        if (!cell->IsEmpty() && !cell->LockedForMovingTo) return true;
    }
}

// The search starts at the given cell itself. A column without chips up to the edge counts as
// open, and so does one whose first chip is movable by the user or is a bear on its way.
bool ChipMoveController::IsBlockedAbove(Vector2Int place) const {
    for (;; ++place.y) {
        const CellView* cell = Grid()->GetCell(place);
        if (!cell) return false;
        const ChipBaseView* chip = cell->Chip();
        if (!chip) continue;
        const bool comingBear = chip->Type() == ChipType::CHOCOLATE_BEAR && chip->MoveController() &&
                                chip->MoveController()->IsMoving();
        return !comingBear && !chip->MovableByUser();
    }
}

// --- A block of cells ---

COMPONENT_FIELDS(ChipMoveController2x2);

bool ChipMoveController2x2::TryNextStep() {
    // This has found a place further down, so the loop below ends. If a 2x2 chip at (2, 5) has a
    // hole at (2, 4) below it, the anchors in rows 4 and 3 still cover the hole, and row 2 becomes
    // the target.
    if (!CanMoveDownTo(0)) return false;
    // On a headless board the chip passes a hole in a single step. If it stopped on the way, other chips
    // could slide in below it.
    Vector2Int target = _chip->Position() + Vector2Int{0, -1};
    while (GamePlayConst::IsHeadless() && !CanPlaceOn(target)) --target.y;
    StartStep(target);
    return true;
}

void ChipMoveController2x2::LockTarget(bool locked) {
    if (MovingToCell())
        _chip->ForAllCellsInside(MovingToCell()->Position(),
                                 [=](CellView& cell) { cell.LockedForMovingTo = locked; });
}

/// Takes the chip out of the cells that it leaves. In an animated step, those are the cells of the chip's top
/// row.
void ChipMoveController2x2::LeaveOldCells() {
    if (!MovingToCell()) {
        if (CellView* cell = _chip->Cell(); cell && cell->Chip() == _chip) cell->SetChip(nullptr);
        return;
    }
    const Vector2Int target = MovingToCell()->Position();
    for (int x = target.x; x < target.x + _chip->Width(); ++x) {
        // Relies on a step of one row. A 2x2 chip that goes from (2, 5) to (2, 4) leaves row 6,
        // but keeps row 5.
        CellView* cell = Grid()->GetCell({x, target.y + _chip->Height()});
        if (!cell || cell->Chip() != _chip) continue;
        cell->ForgetChip();
        cell->CheckEmpty();
    }
}

bool ChipMoveController2x2::CanMoveDownTo(int deltaX) const {
    const CellView* own = _chip->Cell();
    if (_chip->LockedForMoving || _chip->IsDestroyed() || !MayLeave(own)) return false;
    const Vector2Int step{deltaX, -1};
    for (Vector2Int place = _chip->Position() + step;; place += step) {
        // Must come first, because `CanPlaceOn` uses the cells without a test for null. If neither
        // check returns, the block covers a hole, and the search goes on below.
        if (CanNotPlaceOn(place)) return false;
        if (CanPlaceOn(place)) return true;
    }
}

bool ChipMoveController2x2::CanNotPlaceOn(Vector2Int anchor) const {
    for (int x = anchor.x; x < anchor.x + _chip->Width(); ++x)
        for (int y = anchor.y; y < anchor.y + _chip->Height(); ++y) {
            // The chip's own cells don't count as occupied, because its old and new places
            // overlap.
            const CellView* cell = Grid()->GetCell({x, y});
            if (!cell || (cell->Chip() && cell->Chip() != _chip) || cell->LockedForMovingTo || cell->IsFill())
                return true;
        }
    return false;
}

bool ChipMoveController2x2::CanPlaceOn(Vector2Int anchor) const {
    for (int x = anchor.x; x < anchor.x + _chip->Width(); ++x)
        for (int y = anchor.y; y < anchor.y + _chip->Height(); ++y)
            if (Grid()->GetCell({x, y})->IsEmpty()) return false;
    return true;
}
