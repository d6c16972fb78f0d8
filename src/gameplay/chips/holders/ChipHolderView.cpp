/*
 * Keeps a list of coloured things and gives them out one by one until the holder itself goes.
 * Direct hits come in through Collect and matches beside it through OnCollectNear, and both use
 * TakeItem to empty a slot, redraw and count the unit. Subclasses fill the list with Hold and can
 * refuse a colour through CanGive.
 */
#include "gameplay/chips/holders/ChipHolderView.h"

#include "core/Utils.h"
#include "gameplay/chips/ChipClips.h"
#include "gameplay/chips/ChipLook.h"

#include <algorithm>

COMPONENT_FIELDS(ChipHolderView);

void ChipHolderView::Hold(std::vector<ChipColor> items) {
    _items = std::move(items);
    Look().ShowItems(_items);
}

int ChipHolderView::CountOf(ChipColor color) const {
    return static_cast<int>(std::ranges::count(_items, color));
}

float ChipHolderView::ItemSeconds(ChipColor color) const {
    return GamePlayConst::IsHeadless() ? 0 : ChipClips::Length(Type(), color, "collect");
}

Promise<> ChipHolderView::Collect(const CombinationPtr& combination) {
    if (LockedForDestroying || _blast.IsPending() || TryCollectHoney(combination))
        return Promise<>::Resolved();
    const ChipColor taken = TakeItem(ChipColor::UNDEFINED);
    if (CountLeft() == 0) return Take(combination);
    if (taken != ChipColor::UNDEFINED && IsLockingWhenStateChanging())
        _blast = PauseAfterHit(ItemSeconds(taken));
    return Promise<>::Resolved();
}

void ChipHolderView::OnCollectNear(ChipBaseView* chip, const CombinationPtr& combination) {
    // A chip without a colour must stop here, since TakeItem reads UNDEFINED as a wish for any
    // colour.
    if (LockedForDestroying || chip->MatchColor() == ChipColor::UNDEFINED) return;
    TakeItem(chip->MatchColor());
    if (CountLeft() == 0) Take(combination);
}

ChipColor ChipHolderView::TakeItem(ChipColor wanted) {
    std::vector<ChipColor*> candidates;
    for (ChipColor& item : _items)
        if (item != ChipColor::UNDEFINED && (wanted == ChipColor::UNDEFINED || item == wanted) &&
            CanGive(item))
            candidates.push_back(&item);
    if (candidates.empty()) return ChipColor::UNDEFINED;
    // The slot is blanked, not erased, so the list keeps its size: 9 slots with 2 blanks give a
    // CountLeft of 7.
    const ChipColor taken = std::exchange(*Utils::RandomElement(candidates), ChipColor::UNDEFINED);
    Look().ShowItems(_items);
    CountUnit();
    if (CountLeft() > 0) OnItemTaken(taken);
    return taken;
}
