#include "ui/windows/level/moves/TryAgainMovesWithBoostsPanel.h"

#include "engine/ui/Text.h"
#include "ui/framework/controls/items/UIChipView.h"
#include "ui/framework/controls/lists/PrototypeList.h"

COMPONENT_FIELDS(TryAgainMovesWithBoostsPanel, FIELD(_movesCount), FIELD(_boostTemplate));

void TryAgainMovesWithBoostsPanel::Init(int moves, const std::vector<Item*>& boosters) {
    _movesCount->Set("+" + std::to_string(moves));
    for (const Item* booster : boosters) CopyOfPrototype(_boostTemplate.Get())->SetItem(booster);
}
