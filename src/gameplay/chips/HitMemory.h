#pragma once

#include "gameplay/board/Combination.h"

#include <algorithm>
#include <vector>

/// Lets a chip of several cells feel one blast or match once, however many of its cells that reaches.
class HitMemory {
public:
    /// True only the first time. All hits without a combination count as one.
    bool IsNew(const CombinationPtr& combination) {
        if (std::ranges::find(_affectedCombinations, combination) != _affectedCombinations.end())
            return false;
        _affectedCombinations.push_back(combination);
        return true;
    }

private:
    std::vector<CombinationPtr> _affectedCombinations;
};
