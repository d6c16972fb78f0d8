#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/FieldTable.h"

#include <vector>

/// A group of chip kinds that are created at random. `Probability` is the group's weight in the draw, and its
/// kinds share this weight.
class LevelChipGroup {
public:
    RECORD(LevelChipGroup);

    int Id = 0;
    std::vector<ChipType> Chips;
    int Probability = 0;
    /// The columns that the group is for. If empty, the group is for all columns that no other group lists.
    std::vector<int> Columns;

    /// True if chips of this group may also come in during play, and not only when the board is first filled.
    bool CanFall() const { return _canFall > 0; }
    void SetCanFall(bool canFall) { _canFall = canFall; }

private:
    int _canFall = 0;
};
