/*
 * Keeps the joints between equal neighbouring chips up to date. When a chip is placed, it works
 * out its own shape and then makes the equal chips in the eight cells around it work out theirs;
 * when one is destroyed, only those neighbours do so.
 */
#include "gameplay/chips/ChipTiledBaseView.h"

#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipLook.h"

COMPONENT_FIELDS(ChipTiledBaseView);

ChipTiledBaseView* ChipTiledBaseView::GetChipWithSameType(Vector2Int place) const {
    const CellView* cell = Grid() ? Grid()->GetCell(place) : nullptr;
    ChipBaseView* chip = cell ? cell->GetChip(JoiningLayer()) : nullptr;
    if (!chip || chip->Type() != Type() || chip->IsDestroyed()) return nullptr;
    // The cast relies on chips of the same kind having the same tiled class.
    auto* like = static_cast<ChipTiledBaseView*>(chip);
    return Joins(*like) ? like : nullptr;
}

void ChipTiledBaseView::Redraw() {
    unsigned sides = 0;
    // Bit i stands for entry i of the list: equal neighbours at entries 0 and 3 give 1 + 8 = 9.
    // The order of that list must therefore match what `Join` expects.
    for (std::size_t i = 0; i < CellView::NEAR_CELLS_WITH_CORNERS.size(); ++i)
        if (GetChipWithSameType(Position() + CellView::NEAR_CELLS_WITH_CORNERS[i])) sides |= 1u << i;
    Look().Join(sides);
}

void ChipTiledBaseView::RedrawNeighbours() {
    if (GamePlayConst::IsHeadless()) return;
    // Each neighbour asks its own `Joins` when it redraws, so an override has to answer alike from
    // both sides, or only one of them shows the joint.
    for (const Vector2Int step : CellView::NEAR_CELLS_WITH_CORNERS)
        if (ChipTiledBaseView* chip = GetChipWithSameType(Position() + step)) chip->Redraw();
}

void ChipTiledBaseView::OnPlaced() {
    if (GamePlayConst::IsHeadless() || IsDestroyed()) return;
    Redraw();
    RedrawNeighbours();
}

void ChipTiledBaseView::OnChipDestroyed() {
    ChipBaseView::OnChipDestroyed();
    RedrawNeighbours();
}
