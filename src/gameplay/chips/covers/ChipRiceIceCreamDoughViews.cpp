/*
 * Registers rice, ice cream and pastry, and adds a follow-up for rice that outlasts a hit and
 * clips for ice cream.
 */
#include "gameplay/chips/covers/ChipRiceIceCreamDoughViews.h"

#include "gameplay/chips/ChipsFactory.h"

COMPONENT_FIELDS(ChipRiceView);
COMPONENT_FIELDS(ChipIceCreamView);
COMPONENT_FIELDS(ChipPastryView);

static const bool KNOWN[] = {
    ChipsFactory::Know<ChipRiceView>({ChipType::RICE}),
    ChipsFactory::Know<ChipIceCreamView>({ChipType::ICE_CREAM}),
    ChipsFactory::Know<ChipPastryView>({ChipType::PASTRY}),
};

void ChipRiceView::AfterHit() {
    if (!IsDestroyed()) AddAffectedChips();
}

Promise<> ChipIceCreamView::Appear() {
    ChipBaseView::Appear();
    // The ice cream may be collected before this clip ends, and the idle loop must not start over
    // its collect clip.
    return PlayClip("appear").Then(this, [this] {
        if (!IsDestroyed()) PlayClip("idle", true);
    });
}

Promise<> ChipIceCreamView::CollectAnimation(const CombinationPtr& combination) {
    ChipBaseView::CollectAnimation(combination);
    return PlayClip("collect");
}
