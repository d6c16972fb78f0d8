/*
 * Lets honey grow unless it was hit. A hit on either layer clears the shared flag
 * NeedToGenerateHoneyTop; Spread reads this flag and sets it again, so it has to run after the
 * hits that should count.
 */
#include "gameplay/chips/ChipHoneyView.h"

#include "core/Utils.h"
#include "engine/time/Engine.h"
#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(ChipHoneyBottomView);
COMPONENT_FIELDS(ChipHoneyTopView);

static const bool KNOWN[] = {
    ChipsFactory::Know<ChipHoneyBottomView>({ChipType::HONEY_BOTTOM}),
    ChipsFactory::Know<ChipHoneyTopView>({ChipType::HONEY_TOP}),
    RegisterReset([] { ChipHoneyBottomView::NeedToGenerateHoneyTop = true; }),
};

Promise<> ChipHoneyBottomView::Collect(const CombinationPtr& combination) {
    // Honey that is destroyed or locked doesn't count as hit. The check comes first, because the
    // base class may change this state.
    if (!IsDestroyed() && !LockedForDestroying) NeedToGenerateHoneyTop = false;
    return ChipTiledBaseView::Collect(combination);
}

void ChipHoneyBottomView::Spread(GridView& grid) {
    // The exchange sets the flag again even when the function returns here, so a hit holds back
    // one call, not all later ones.
    if (!std::exchange(NeedToGenerateHoneyTop, true)) return;
    ChipsFactory& factory = *grid.Playfield()->Factory();
    std::vector<CellView*> cells;
    for (const ChipBaseView* honey : factory.GetAllChipsByType(grid.GridIndex(), ChipType::HONEY_BOTTOM))
        if (!honey->IsDestroyed() && honey->Cell() && !honey->Cell()->ChipTop())
            cells.push_back(honey->Cell());
    if (cells.empty()) return;
    CellView* cell = Utils::RandomElement(cells);
    ChipBaseView* honey = factory.Create(&grid, ChipType::HONEY_TOP);
    honey->SetPosition(cell->Position());
    cell->SetChip(honey, ChipLayer::TOP);
    honey->Appear();
}

Promise<> ChipHoneyTopView::Collect(const CombinationPtr& combination) {
    if (!IsDestroyed() && !LockedForDestroying) ChipHoneyBottomView::NeedToGenerateHoneyTop = false;
    // Remembers the cell before the hit, because the honey may have left it by the time the chip
    // there has to check whether it can move.
    const Ref<CellView> cell = Cell();
    const auto wakeChip = [cell] {
        const ChipBaseView* chip = cell ? cell->Chip() : nullptr;
        if (chip && chip->Movable()) chip->MoveController()->CheckMove(false);
    };
    return ChipBaseView::Collect(combination).Then(this, wakeChip);
}
