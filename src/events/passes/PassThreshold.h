#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Counted.h"

#include <vector>

class UserPassBase;

// The steps of a pass. Views keep copies of them, which ask the pass for the player's points and taken
// rewards.

/// A reward of a step: the free one, or the golden one (premium).
struct PassRewardItem {
    Ref<UserPassBase> UserPass;
    int Index = 0; ///< the index of the step that gives this reward
    bool IsPremium = false;
    std::vector<ItemCount> Reward;
    /// Number of the picture that stands for the whole reward. With 0, a single item shows its own picture.
    int ExtraIcon = 0;

    bool IsTaked() const;
    bool IsLocked() const;
    bool CanTake() const;
};

struct PassThreshold {
    Ref<UserPassBase> UserPass;
    int Index = 0;
    int Need = 0;      ///< points that this step needs
    int TotalNeed = 0; ///< points that this step and all steps before it need
    PassRewardItem Regular, Premium;

    bool IsCompleted() const;
    bool IsCurrent() const;
};
