/*
 * Makes separate tiles and the items on them act as one shelf. No object stands for the shelf: its
 * tiles are looked up in the factory's lists each time, by section, type and number. An item marks
 * itself collected on its last hit and asks its tile whether the shelf is empty. If it is,
 * CollectAll removes everything; if not, the other items get a push.
 */
#include "gameplay/chips/holders/ChipShelfBaseView.h"

#include "engine/core/Random.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>

COMPONENT_FIELDS(ChipShelfBaseView);
COMPONENT_FIELDS(ChipShelfInnerBaseView);
COMPONENT_FIELDS(ChipPlateShelfView);
COMPONENT_FIELDS(ChipPlateView);

static const bool KNOWN[] = {
    ChipsFactory::Know<ChipPlateShelfView>({ChipType::PLATE_SHELF}),
    ChipsFactory::Know<ChipPlateView>({ChipType::PLATE}),
};

void ChipShelfBaseView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                             int param) {
    ChipTiledBaseView::Init(playfieldView, grid, type, state, param);
    _state = state;
    LockedForDestroying = true;
}

std::vector<ChipShelfBaseView*> ChipShelfBaseView::GetAllTiles() const {
    std::vector<ChipShelfBaseView*> tiles;
    // Tiles without a cell are left out, because GetAllInners reads the chip through the cell.
    for (ChipBaseView* tile : Playfield()->Factory()->GetAllChipsByType(Grid()->GridIndex(), Type()))
        if (tile->SavedState() == _state && !tile->IsDestroyed() && tile->Cell())
            tiles.push_back(static_cast<ChipShelfBaseView*>(tile));
    return tiles;
}

std::vector<ChipShelfInnerBaseView*> ChipShelfBaseView::GetAllInners() const {
    std::vector<ChipShelfInnerBaseView*> inners;
    for (const ChipShelfBaseView* tile : GetAllTiles())
        if (auto* inner = As<ChipShelfInnerBaseView>(tile->Cell()->Chip())) inners.push_back(inner);
    return inners;
}

bool ChipShelfBaseView::IsEmpty() const {
    // A shelf on which no items are found also counts as empty, since all_of is true for an empty
    // list.
    return std::ranges::all_of(GetAllInners(), &ChipShelfInnerBaseView::Collected);
}

void ChipShelfBaseView::CollectAll() {
    // Items go before the tiles, because GetAllInners finds them through the tiles.
    for (ChipShelfInnerBaseView* inner : GetAllInners()) {
        inner->Look().Hit();
        inner->Remove(0);
    }
    for (ChipShelfBaseView* tile : GetAllTiles()) tile->Take(nullptr);
}

// --- What stands on it ---

ChipShelfBaseView* ChipShelfInnerBaseView::Shelf() const {
    return Cell() ? As<ChipShelfBaseView>(Cell()->ChipBottom()) : nullptr;
}

void ChipShelfInnerBaseView::AfterHit() {
    // Must be set before IsEmpty is asked, as that check includes this item.
    _collected = CurrentState() == 0;
    ChipShelfBaseView* shelf = Shelf();
    if (!_collected || !shelf) return;
    if (shelf->IsEmpty()) return shelf->CollectAll();
    if (GamePlayConst::IsHeadless()) return;
    for (ChipShelfInnerBaseView* other : shelf->GetAllInners())
        if (other != this) other->PlayPushAnimation();
}

void ChipPlateView::PlayPushAnimation() {
    // Collected items stay on the shelf and are still listed by GetAllInners, so they have to be
    // skipped here.
    if (!Collected()) ShowStep("push_" + std::to_string(Random::Whole(0, 3)));
}
