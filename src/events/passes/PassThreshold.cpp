/*
 * Works out on each call whether a step is finished and its reward free to take, so nothing here
 * needs an update when the pass changes.
 */
#include "events/passes/PassThreshold.h"

#include "events/passes/UserPassBase.h"

bool PassRewardItem::IsTaked() const {
    return UserPass->IsTaked(Index, IsPremium);
}

bool PassRewardItem::IsLocked() const {
    return IsPremium && !UserPass->IsPremiumActive;
}

// The step is null if the pass's track has become shorter.
bool PassRewardItem::CanTake() const {
    const PassThreshold* step = UserPass->GetThresholdAt(Index);
    return step && step->IsCompleted() && !IsLocked() && !IsTaked();
}

bool PassThreshold::IsCompleted() const {
    return UserPass->TotalProgress >= TotalNeed;
}

bool PassThreshold::IsCurrent() const {
    const PassThreshold* current = UserPass->CurrentThreshold();
    return current && current->Index == Index;
}
