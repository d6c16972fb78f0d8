/*
 * Keeps the bonus lists of one record and hands them out by stage.
 */
#include "config/progress/StaticWinBonus.h"

RECORD_FIELDS(StaticWinBonusData, KEY("data", BonusItems));

StaticWinBonus::StaticWinBonus(const Map& all) {
    if (!all.Empty()) _items = all.At(0).second.BonusItems;
}

std::vector<ItemCount> StaticWinBonus::GetItems(int stage) const {
    // Stages count from 1: with three lists, stage 3 gives `_items[2]`, while 0 and 4 give
    // nothing.
    return stage < 1 || stage > Max() ? std::vector<ItemCount>()
                                      : _items[static_cast<std::size_t>(stage - 1)];
}
