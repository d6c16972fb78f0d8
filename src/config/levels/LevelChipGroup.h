#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/FieldTable.h"

#include <vector>

/// Kinds of chips that a level makes by chance, with the weight they share among them.
class LevelChipGroup {
public:
    RECORD(LevelChipGroup);

    int Id = 0;
    std::vector<ChipType> Chips;
    int Probability = 0;
    /// The columns that the group feeds; empty for all.
    std::vector<int> Columns;

    /// May its chips come in during play? Otherwise they are only in the first filling.
    bool CanFall() const { return _canFall > 0; }
    void SetCanFall(bool canFall) { _canFall = canFall; }

private:
    int _canFall = 0;
};
