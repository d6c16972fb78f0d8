#pragma once

#include "engine/core/Geometry.h"
#include "gameplay/board/Combination.h"

/// A possible move: two cells to swap, or one to tap, and the chips that take part in it.
class CombinationCandidate {
public:
    CombinationCandidate(CellView* cell1, CellView* cell2, Combination::ChipList allChips);

    const Ref<CellView> Cell1;
    const Ref<CellView> Cell2;
    const Combination::ChipList AllChips;

    /// The first of `AllChips` that has to be swapped. Null if the move is a tap.
    ChipBaseView* GetNeedToMoveChip() const;
    /// The chip that changes places with `GetNeedToMoveChip`, or null if there is none.
    ChipBaseView* GetSecondNeedToMoveChip() const;
    /// The positions that all chips of the move have after the swap.
    std::vector<Vector2Int> GetAllPositionsInResultCombination() const;
};
