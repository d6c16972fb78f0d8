#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/FieldTable.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

/// A chip that a lesson waits for: its kind, and what its state and its parameter must be.
struct NeedWaitChipData {
    std::string ChipType;
    std::optional<int> ChipState;
    std::string ChipStateMode; ///< "<", "<=", ">", ">="; equal for anything else
    std::optional<int> ChipParam;
    std::string ChipParamMode;

    bool Passes(int state, int param) const;

    RECORD(NeedWaitChipData);
};

/// Whether the board has come to look as a lesson wants it.
class NeedWaitChipChecker {
public:
    /// Chips of unknown kinds are not waited for.
    explicit NeedWaitChipChecker(const std::vector<NeedWaitChipData>& data);

    /// Answers for the board: does any cell, in any layer, have a chip of this kind that passes the test?
    using ChipTest = std::function<bool(int state, int param)>;
    using HasChip = std::function<bool(ChipType type, const ChipTest& test)>;

    /// True when every awaited chip is there; the chips may be different ones.
    bool Check(const HasChip& hasChip) const;

private:
    std::vector<std::pair<ChipType, NeedWaitChipData>> _checkers;
};
