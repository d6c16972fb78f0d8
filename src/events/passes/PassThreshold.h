#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Counted.h"

#include <vector>

class UserPassBase;

// The steps of a pass. They are values, so a view may keep its copies when the track changes. Each copy asks
// its pass what was reached and taken.

/// The free or the premium reward of one step.
struct PassRewardItem {
    Ref<UserPassBase> UserPass;
    int Index = 0; ///< of its step
    bool IsPremium = false;
    std::vector<ItemCount> Reward;
    int ExtraIcon = 0; ///< a picture that stands for all its items; none below 1

    bool IsTaked() const;
    bool IsLocked() const;
    bool CanTake() const;
};

struct PassThreshold {
    Ref<UserPassBase> UserPass;
    int Index = 0;
    int Need = 0;      ///< points
    int TotalNeed = 0; ///< with those of all steps before it
    PassRewardItem Regular, Premium;

    bool IsCompleted() const;
    bool IsCurrent() const;
};
