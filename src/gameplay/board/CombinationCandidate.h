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

    /// The chip that has to be swapped: the first of `AllChips` that lies in one of the two cells. Null if
    /// the move is a tap.
    ChipBaseView* GetNeedToMoveChip() const;
    /// The chip that changes places with `GetNeedToMoveChip`. Null if its cell is empty, or if the move is a
    /// tap.
    ChipBaseView* GetSecondNeedToMoveChip() const;
    /// The positions that all chips of the move have after the swap.
    std::vector<Vector2Int> GetAllPositionsInResultCombination() const;
};
