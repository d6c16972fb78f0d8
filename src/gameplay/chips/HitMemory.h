#pragma once

#include "gameplay/board/Combination.h"

#include <algorithm>
#include <vector>

/// Remembers which matches and blasts have hit a big chip, so that each of them counts only once.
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
