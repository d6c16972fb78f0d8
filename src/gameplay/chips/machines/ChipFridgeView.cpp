/*
 * Launches a bottle after each hit, except the one that leaves the fridge in its door state: of
 * seven hits, six fire.
 */
#include "gameplay/chips/machines/ChipFridgeView.h"

#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/chips/machines/ColaBottleRocketView.h"

COMPONENT_FIELDS(ChipFridgeView);

static const bool KNOWN = ChipsFactory::Know<ChipFridgeView>({ChipType::FRIDGE});

void ChipFridgeView::AfterHit() {
    if (!IsDoorState()) Make<ColaBottleRocketView>(Grid())->Launch(*this);
}
