/*
 * Decides where a booster can be aimed and whether its use would change anything. `Of` maps the
 * booster to a kind of cell, and `IsCellFitToType` tests a cell for that kind. `IsWorthIt` applies
 * the same test along a row or column, so both agree on what a useful hit is.
 */
#include "gameplay/level/boosts/BoostTargets.h"

#include "gameplay/board/CellView.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"

namespace {
bool IsHittable(const ChipBaseView* chip) {
    return chip && !chip->LockedForDestroying;
}

/// True if a booster would have an effect on the chip.
bool FeelsBooster(const ChipBaseView& chip) {
    return chip.TakesBoosters() && chip.IsHitUseful();
}
} // namespace

// The row, column and shaker boosters all end up with `CELL`, which accepts any cell that isn't
// empty.
TouchController::SelectType BoostTargets::Of(BoostType boost) {
    if (boost == BoostType::GLOVE) return TouchController::SelectType::MOVING_CHIP;
    return boost == BoostType::CHIP_REMOVE ? TouchController::SelectType::DESTROYABLE
                                           : TouchController::SelectType::CELL;
}

bool TouchController::IsCellFitToType(const CellView* cell, SelectType type) {
    if (!cell || cell->IsEmpty()) return false;
    const ChipBaseView* chip = cell->Chip();
    switch (type) {
    case SelectType::CELL:
        return true;
    case SelectType::MOVING_CHIP:
        return chip && chip->MovableByUser();
    case SelectType::DESTROYABLE:
        // A covering chip decides alone, whatever lies below it. If it is already being destroyed,
        // it is passed over and the chip below counts.
        if (IsHittable(cell->ChipTop())) return FeelsBooster(*cell->ChipTop());
        // The bottom layer counts only if the cell has no chip, and it needn't pass
        // `FeelsBooster`.
        return chip ? IsHittable(chip) && FeelsBooster(*chip) : IsHittable(cell->ChipBottom());
    default:
        return false;
    }
}

// One useful cell in the line is enough.
bool BoostTargets::IsWorthIt(BoostType boost, const CellView& aim) {
    const bool isRow = boost == BoostType::ROW_REMOVE;
    if (!isRow && boost != BoostType::COLUMN_REMOVE) return true;
    return std::ranges::any_of(aim.Grid()->Cells(), [&](const auto& cell) {
        return (isRow ? cell->Y() == aim.Y() : cell->X() == aim.X()) &&
               TouchController::IsCellFitToType(cell, TouchController::SelectType::DESTROYABLE);
    });
}

bool BoostTargets::CanSwap(const ChipBaseView* one, const ChipBaseView* other) {
    return one && other && one != other &&
           (one->Type() != other->Type() || one->EffectiveState() != other->EffectiveState() ||
            one->EffectiveParam() != other->EffectiveParam());
}
