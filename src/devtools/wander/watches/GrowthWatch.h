#pragma once

#include "devtools/wander/watches/Watch.h"

/// The number of living objects doesn't keep growing. It rises and falls with what the menu holds, so it is
/// the lowest of several counts that is heeded: that has no reason to rise again and again.
class GrowthWatch : public Watch {
public:
    using Watch::Watch;

    void AtRest() override;

private:
    int _rests = 0;
    std::vector<int> _counts; ///< the last few
    std::vector<int> _rising; ///< their lowest ones, for as long as each was above the one before
};
