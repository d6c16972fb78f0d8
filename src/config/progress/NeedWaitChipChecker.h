#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/FieldTable.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

/// A chip that a tutorial waits for: its kind, and the conditions for its state and its parameter.
struct NeedWaitChipData {
    std::string ChipType;
    std::optional<int> ChipState;
    std::string ChipStateMode; ///< "<", "<=", ">" or ">="; any other text means "equal"
    std::optional<int> ChipParam;
    std::string ChipParamMode;

    bool Passes(int state, int param) const;

    RECORD(NeedWaitChipData);
};

/// Checks if all chips that a tutorial waits for are on the board.
class NeedWaitChipChecker {
public:
    /// Leaves out entries with an unknown kind of chip.
    explicit NeedWaitChipChecker(const std::vector<NeedWaitChipData>& data);

    /// Callbacks: `ChipTest` checks a chip's state and parameter. `HasChip` returns true if a chip of this
    /// kind on the board passes the `ChipTest`.
    using ChipTest = std::function<bool(int state, int param)>;
    using HasChip = std::function<bool(ChipType type, const ChipTest& test)>;

    /// True if the board has, for every entry, at least one chip that fits.
    bool Check(const HasChip& hasChip) const;

private:
    std::vector<std::pair<ChipType, NeedWaitChipData>> _checkers;
};
