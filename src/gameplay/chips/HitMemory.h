#pragma once

#include "gameplay/board/Combination.h"

#include <algorithm>
#include <vector>

/// Remembers which matches and blasts have hit a big chip, so that each counts once, however many of the
/// chip's cells it reaches.
class HitMemory {
public:
    /// True if this combination hasn't hit the chip before. All hits without a combination count as one.
    bool IsNew(const CombinationPtr& combination) {
        if (std::ranges::find(_affectedCombinations, combination) != _affectedCombinations.end())
            return false;
        _affectedCombinations.push_back(combination);
        return true;
    }

private:
    std::vector<CombinationPtr> _affectedCombinations;
};
