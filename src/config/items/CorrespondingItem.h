#pragma once

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/ChipType.h"
#include "core/Game.h"

/// The booster that stands for a kind of bomb; null for any other chip.
inline Item* CorrespondingItem(ChipType chip) {
    const Items& items = *Game::Static->Items;
    switch (chip) {
    case ChipType::HORIZONTAL_BOMB:
    case ChipType::VERTICAL_BOMB:
        return items.Get(Item::BOMB_LINEBOMB);
    case ChipType::PROPELLER:
        return items.Get(Item::BOMB_PROPELLER);
    case ChipType::TNT:
        return items.Get(Item::BOMB_TNT);
    case ChipType::LIGHTBALL:
        return items.Get(Item::BOMB_LIGHTBALL);
    default:
        return nullptr;
    }
}
