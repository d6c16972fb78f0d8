#include "gameplay/chips/ChipCommonView.h"

#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/chips/covers/ChipBlindsView.h"

COMPONENT_FIELDS(ChipColoredView);
COMPONENT_FIELDS(ChipCommonView);

static const bool KNOWN = ChipsFactory::Know<ChipCommonView>(
    {ChipType::BLUE, ChipType::GREEN, ChipType::RED, ChipType::YELLOW, ChipType::PINK});

void ChipColoredView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                           int param) {
    ChipBaseView::Init(playfieldView, grid, type, state, param);
    SetMatchColor(static_cast<ChipColor>(type));
}

Promise<> ChipColoredView::Collect(const CombinationPtr& combination) {
    if (IsDestroyed() || LockedForDestroying || !Cell()) return ChipBaseView::Collect(combination);
    // Looks for honey first, because the hit on the chip below may take the honey away.
    const bool isCovered = HoneyFor(combination);
    if (ChipBaseView* below = Cell()->ChipBottom()) below->Collect(nullptr);
    if (!isCovered) return ChipBaseView::Collect(combination);
    TryCollectHoney(combination);
    return Promise<>::Resolved();
}

void ChipCommonView::ChangeColor(ChipColor color) {
    SetMatchColor(color);
    SetType(static_cast<ChipType>(color));
    Look().Paint(Type());
}

void ChipCommonView::OnTaken() {
    if (ChipBlindsView* blinds = ChipBlindsView::FedBy(*this)) blinds->OnColorChipCollected(*this);
}

Promise<> ChipCommonView::CollectAnimation(const CombinationPtr& combination) {
    ChipColoredView::CollectAnimation(combination);
    // If the match can make a bomb, the chip is hidden at once, so there is no animation to wait for.
    const bool becomesBomb = combination && combination->CreateChipType() != ChipType::UNDEFINED;
    if (becomesBomb || GamePlayConst::IsHeadless()) return Promise<>::Resolved();
    return DelayedCall::Wait(GamePlayConst::TIME_REMOVE_COMMON_CHIP(), this);
}
