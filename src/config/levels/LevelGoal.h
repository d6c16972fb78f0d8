#pragma once

#include "core/ChipTypeForward.h"
#include "engine/data/ArrayData.h"

/// What a level asks the player to collect, and in which of its sections.
class LevelGoal : public ArrayData<int> {
public:
    using ArrayData::ArrayData;

    enum Place : std::uint8_t { CHIP_ID = 0, CHIP_COUNT = 1, PROPELLER_POINT = 2, GRID_INDEX = 3 };

    ChipType Id() const { return static_cast<ChipType>(GetParam(CHIP_ID)); }
    int ChipCount() const { return GetParam(CHIP_COUNT); }
    /// A weight by which propellers prefer the cells with this goal's chips.
    int AdditionalPointsToPropeller() const { return GetParam(PROPELLER_POINT); }
    int GridIndex() const { return GetParam(GRID_INDEX); }
};
