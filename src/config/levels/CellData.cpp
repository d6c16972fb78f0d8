/*
 * Checks the four chip layers of a cell, main, bottom, top and hidden, for a given chip type or
 * for any blind chip.
 */
#include "config/levels/CellData.h"

#include "core/ChipTypeUtils.h"

bool CellData::HasChipType(ChipType type) const {
    const int id = static_cast<int>(type);
    return ItemId() == id || BottomItemId() == id || TopItemId() == id || BottomHiddenItemId() == id;
}

bool CellData::IsBlind() const {
    return ChipTypeUtils::IsBlind(ItemId()) || ChipTypeUtils::IsBlind(BottomItemId()) ||
           ChipTypeUtils::IsBlind(TopItemId()) || ChipTypeUtils::IsBlind(BottomHiddenItemId());
}
