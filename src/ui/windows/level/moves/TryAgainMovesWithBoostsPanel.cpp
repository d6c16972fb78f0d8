/*
 * Writes the number of moves and adds one chip, copied from the template, for each booster that
 * the player's level allows.
 */
#include "ui/windows/level/moves/TryAgainMovesWithBoostsPanel.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "engine/ui/Text.h"
#include "profile/UserData.h"
#include "ui/framework/controls/items/UIChipView.h"
#include "ui/framework/controls/lists/PrototypeList.h"

COMPONENT_FIELDS(TryAgainMovesWithBoostsPanel, FIELD(_movesCount), FIELD(_boostTemplate));

void TryAgainMovesWithBoostsPanel::Init(int moves, const std::vector<Item*>& boosters) {
    _movesCount->Set("+" + std::to_string(moves));
    // Leaves out boosters that are still locked for this player.
    for (const Item* booster : boosters)
        if (Game::User->Level() >= booster->NeedLevel)
            CopyOfPrototype(_boostTemplate.Get())->SetItem(booster);
}
