#pragma once

#include "engine/core/Geometry.h"
#include "gameplay/board/Combination.h"

/// A move that is possible: two cells to swap, or one to tap, and the chips that it would take.
class CombinationCandidate {
public:
    CombinationCandidate(CellView* cell1, CellView* cell2, Combination::ChipList allChips);

    const Ref<CellView> Cell1;
    const Ref<CellView> Cell2;
    const Combination::ChipList AllChips;

    /// The swapped chip that takes part in what comes of it; null for a tap.
    ChipBaseView* GetNeedToMoveChip() const;
    /// The one that makes room for it.
    ChipBaseView* GetSecondNeedToMoveChip() const;
    /// Where the chips will lie after the swap.
    std::vector<Vector2Int> GetAllPositionsInResultCombination() const;
};
