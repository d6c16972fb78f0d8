#include "gameplay/chips/generators/ChipThrow.h"

#include "gameplay/board/BoardFlight.h"
#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/chips/ChipCommonView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

bool ChipThrow::CanReach(const CellView& cell) {
    if (cell.IsEmpty() || cell.ChipTop() || cell.LockedForMovingTo) return false;
    const ChipBaseView* chip = cell.Chip();
    if (!chip) return !cell.IsAwaited();
    return ChipTypeUtils::IsColor(chip->Type()) && !chip->LockedForMoving && !chip->LockedForDestroying;
}

Promise<> ChipThrow::Run(ChipThrow what, const ChipBaseView& thrower, Ref<CellView> target) {
    const RunningAction action(thrower.Playfield(), what.action);
    const Ref<ChipBaseView> chip = thrower.Playfield()->Factory()->Create(thrower.Grid(), what.kind);
    const bool staysLocked = std::exchange(chip->LockedForDestroying, true);
    chip->LockedForMoving = true;
    chip->Look().Hide(true);
    target->LockedForMovingTo = true;
    if (ChipBaseView* old = target->Chip()) old->LockedForMoving = old->LockedForDestroying = true;

    Missile missile(thrower, what.missile, thrower.Middle());
    co_await missile.FlyTo(Vector2(target->Position()));

    ChipBaseView* old = target->Chip();
    target->LockedForMovingTo = false;
    // A thrown colour chip disappears if a bomb or an obstacle has come into the cell meanwhile. A thrown cat
    // replaces even that, because its goal needs every cat.
    if (old && !As<ChipCommonView>(old) && ChipTypeUtils::IsColor(what.kind)) co_return chip->SetDestroyed();
    chip->SetPosition(target->Position());
    target->SetChip(chip);
    chip->LockedForMoving = false;
    // A thrown cat can't be hit, unless it lands in the lowest cell of its column.
    chip->LockedForDestroying = staysLocked && !target->IsBottom();
    chip->Look().Hide(false);
    chip->OnDownAnimation();
    if (old && !old->IsDestroyed()) old->RemoveWithCount(0);
    chip->MoveController()->CheckMove(false);
}
