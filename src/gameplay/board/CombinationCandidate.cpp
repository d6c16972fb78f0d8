/*
 * Works out where the chips of a proposed swap go by comparing them with what the two cells hold
 * now, so it answers only for a swap that has not been made yet.
 */
#include "gameplay/board/CombinationCandidate.h"

#include "gameplay/board/CellView.h"
#include "gameplay/chips/ChipBaseView.h"

CombinationCandidate::CombinationCandidate(CellView* cell1, CellView* cell2, Combination::ChipList allChips)
    : Cell1(cell1)
    , Cell2(cell2)
    , AllChips(std::move(allChips)) {}

ChipBaseView* CombinationCandidate::GetNeedToMoveChip() const {
    if (!Cell1 || !Cell2) return nullptr;
    for (const auto& chip : AllChips)
        if (chip && (chip == Cell1->Chip() || chip == Cell2->Chip())) return chip;
    return nullptr;
}

ChipBaseView* CombinationCandidate::GetSecondNeedToMoveChip() const {
    if (!Cell1 || !Cell2) return nullptr;
    // With the same chip found by GetNeedToMoveChip in the first cell, the partner is in the
    // second, and the other way round.
    return GetNeedToMoveChip() == Cell1->Chip() ? Cell2->Chip() : Cell1->Chip();
}

std::vector<Vector2Int> CombinationCandidate::GetAllPositionsInResultCombination() const {
    std::vector<Vector2Int> positions;
    for (const auto& chip : AllChips) {
        if (!chip) continue;
        // A swapped chip counts at the other cell: for cells {2, 3} and {3, 3}, the chip of the
        // first is listed at {3, 3}. Null chips are skipped, so the list can be shorter than
        // `AllChips`.
        if (Cell1 && Cell2 && chip == Cell1->Chip())
            positions.push_back(Cell2->Position());
        else if (Cell1 && Cell2 && chip == Cell2->Chip())
            positions.push_back(Cell1->Position());
        else
            positions.push_back(chip->Position());
    }
    return positions;
}
