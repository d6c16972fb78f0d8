#pragma once

#include "devtools/wander/watches/Watch.h"

/// The number of living objects doesn't keep growing. It rises and falls with what the menu shows, so only the
/// lowest count of many rests is heeded: that has no reason to rise again and again.
class GrowthWatch : public Watch {
public:
    using Watch::Watch;

    void AtRest() override;

private:
    std::vector<int> _counts; ///< of the present stretch of rests
    int _lastLowest = 0;
    int _lowestBeforeRises = 0;
    int _rises = 0;
};
