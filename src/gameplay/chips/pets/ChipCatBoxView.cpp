/*
 * Releases a fixed number of cats when the box is taken. GenerateChips asks ChooseTarget for a
 * landing cell before each throw, and a cat that gets none is added to the collected count
 * directly, so every cat is either thrown or counted.
 */
#include "gameplay/chips/pets/ChipCatBoxView.h"

#include "config/SoundManager.h"
#include "core/Utils.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/chips/generators/ChipThrow.h"
#include "gameplay/chips/holders/ChipShelfBaseView.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(ChipCatBoxView);

static const bool KNOWN = ChipsFactory::Know<ChipCatBoxView>({ChipType::CAT_BOX});

void ChipCatBoxView::AfterHit() {
    if (SoundManager* sound = Sound()) sound->PlayCatBoxCollectSound(CurrentState());
}

void ChipCatBoxView::GenerateChips() {
    for (int i = 0; i < GENERATE_COUNT; ++i) {
        if (CellView* target = ChooseTarget())
            ChipThrow::Run({ChipType::CAT, "Cat", "ChipCatBox.GenerateChips"}, *this, target);
        else
            Playfield()->CountCollected(ChipType::CAT, 1);
    }
}

CellView* ChipCatBoxView::ChooseTarget() const {
    std::vector<CellView*> cells;
    // Rows are searched from the top down. The search stops after the first row with a landing
    // cell, but that row is read to its end, so all its cells have a chance in the random choice.
    for (int y = Grid()->Height() - 1; y >= 0 && cells.empty(); --y)
        for (int x = 0; x < Grid()->Width(); ++x) {
            CellView* cell = Grid()->GetCell({x, y});
            if (ChipThrow::CanReach(*cell) && !As<ChipPlateShelfView>(cell->ChipBottom()))
                cells.push_back(cell);
        }
    return Utils::RandomElement(cells);
}
