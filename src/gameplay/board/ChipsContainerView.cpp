/*
 * Sets up a section's chips once, and later finds them again through the cells of its grid. `Init`
 * must come first, because it stores the grid that the search reads.
 */
#include "gameplay/board/ChipsContainerView.h"

#include "core/Utils.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipHoneyView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(ChipsContainerView);

void ChipsContainerView::Init(GridView* gridView, PlayfieldView* playfieldView) {
    _gridView = gridView;
    _playfieldView = playfieldView;
    Draw();
    // Honey is counted after `Draw`, and a section without any at this point gets no listener.
    if (playfieldView->Factory()->GetChipsCount(gridView->GridIndex(), ChipType::HONEY_BOTTOM))
        gridView->OnPlayerActionEndEvent.Add(this, [gridView] { ChipHoneyBottomView::Spread(*gridView); });
}

// A chip that covers four cells may turn up four times, but is added once.
std::vector<ChipBaseView*> ChipsContainerView::GetAllChipsByType(ChipType type) const {
    std::vector<ChipBaseView*> chips;
    for (const auto& cell : _gridView->Cells())
        for (const ChipLayer layer :
             {ChipLayer::COMMON, ChipLayer::BOTTOM, ChipLayer::TOP, ChipLayer::HIDDEN_BOTTOM})
            if (ChipBaseView* chip = cell->GetChip(layer); chip && chip->Type() == type)
                Utils::AddOnce(chips, chip);
    return chips;
}
