#include "gameplay/chips/ChipHoneyView.h"

#include "engine/time/Engine.h"
#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/chips/ChipsFactory.h"

COMPONENT_FIELDS(ChipHoneyBottomView);
COMPONENT_FIELDS(ChipHoneyTopView);

static const bool KNOWN[] = {
    ChipsFactory::Know<ChipHoneyBottomView>({ChipType::HONEY_BOTTOM}),
    ChipsFactory::Know<ChipHoneyTopView>({ChipType::HONEY_TOP}),
    RegisterReset([] { ChipHoneyBottomView::NeedToGenerateHoneyTop = true; }),
};

Promise<> ChipHoneyBottomView::Collect(const CombinationPtr& combination) {
    if (!IsDestroyed() && !LockedForDestroying) NeedToGenerateHoneyTop = false;
    return ChipTiledBaseView::Collect(combination);
}

Promise<> ChipHoneyTopView::Collect(const CombinationPtr& combination) {
    if (!IsDestroyed() && !LockedForDestroying) ChipHoneyBottomView::NeedToGenerateHoneyTop = false;
    const Ref<CellView> cell = Cell();
    const auto wakeChip = [cell] {
        const ChipBaseView* chip = cell ? cell->Chip() : nullptr;
        if (chip && chip->Movable()) chip->MoveController()->CheckMove(false);
    };
    return ChipBaseView::Collect(combination).Then(this, wakeChip);
}
