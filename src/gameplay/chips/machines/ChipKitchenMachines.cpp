/*
 * Registers the kitchen machines and runs the toaster; the others get their behaviour from
 * overrides in the header and from `ChipWithStateView`. A toaster's hit only counts a unit. Its
 * end comes from the goal's counter, to which `Init` subscribes.
 */
#include "gameplay/chips/machines/ChipKitchenMachines.h"

#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(ChipToasterView);
COMPONENT_FIELDS(ChipBigMachineView);
COMPONENT_FIELDS(ChipOvenView);
COMPONENT_FIELDS(ChipCupboardView);
COMPONENT_FIELDS(ChipDishwasherView);

static const bool KNOWN[] = {
    ChipsFactory::Know<ChipToasterView>({ChipType::TOASTER}),
    ChipsFactory::Know<ChipOvenView>({ChipType::OVEN}),
    ChipsFactory::Know<ChipDishwasherView>({ChipType::DISHWASHER}),
};

void ChipToasterView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                           int param) {
    ChipBaseView::Init(playfieldView, grid, type, state, param);
    // Without a goal for toasters in this grid there is no subscription, and the toaster goes on
    // working.
    if (GameGoal* goal = playfieldView->Stats()->GetGoalWithChip(type, grid->GridIndex()))
        goal->CurrentCount.Subscribe(this, [this, goal](int) {
            if (goal->IsCompleted() && !_isGoalCompleted) Finish();
        });
}

Promise<> ChipToasterView::Collect(const CombinationPtr&) {
    if (IsDestroyed() || _isGoalCompleted) return Promise<>::Resolved();
    PlayClip("collect");
    PlayKindSound(0);
    Look().Hit();
    CountUnit();
    return Promise<>::Resolved();
}

Promise<> ChipToasterView::Finish() {
    // Set before the first wait, so that hits during the clip count nothing and a further change
    // of the counter can't start `Finish` again.
    _isGoalCompleted = true;
    co_await PlayClip("to_finish");
    PlayClip("finish", true);
}
