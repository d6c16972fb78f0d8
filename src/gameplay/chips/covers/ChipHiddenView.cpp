/*
 * Collects an object that spans a rectangle of cells, once none of them is covered. Collect asks
 * CanBeCollected on each call and resolves at once while a cover is left, so it can be called
 * again after each change.
 */
#include "gameplay/chips/covers/ChipHiddenView.h"

#include "engine/core/Random.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"

COMPONENT_FIELDS(ChipHiddenView);

static const bool KNOWN = ChipsFactory::Know<ChipHiddenView>({ChipType::HIDDEN_OBJECT});

void ChipHiddenView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) {
    ChipBaseView::Init(playfieldView, grid, type, state, param);
    _size = BoundedSize(PackedState::Size(state));
    Look().Resize(_size);
}

bool ChipHiddenView::CanBeCollected() const {
    bool isCovered = false;
    // A single live bottom chip is enough to keep the object: one of 2 by 2 cells with three bare
    // ones stays.
    ForAllCellsInside(
        [&](const CellView& cell) { isCovered |= cell.ChipBottom() && !cell.ChipBottom()->IsDestroyed(); });
    return !isCovered;
}

/// Collects the object if no chip of the bottom layer covers it any more. Honey in the top layer doesn't
/// protect the object.
Promise<> ChipHiddenView::Collect(const CombinationPtr& combination) {
    return !IsDestroyed() && CanBeCollected() ? Take(combination) : Promise<>::Resolved();
}

Promise<> ChipHiddenView::CollectAnimation(const CombinationPtr& combination) {
    // Without a display there is no clip to wait for.
    if (GamePlayConst::IsHeadless()) return Promise<>::Resolved();
    ChipBaseView::CollectAnimation(combination);
    return PlayClip("collect_" + std::to_string(Random::Whole(1, 3)));
}
