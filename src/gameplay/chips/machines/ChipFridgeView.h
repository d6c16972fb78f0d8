#pragma once

#include "gameplay/chips/machines/ChipKitchenMachines.h"

/// Only a blast opens it. Then each hit fires one of its six bottles at the cell where that is of most use.
class ChipFridgeView : public ChipCupboardView {
    COMPONENT(ChipFridgeView, ChipCupboardView)
public:
    bool OnNearCollectAvailable(ChipType) const override { return CurrentState() < MaxState(); }

protected:
    int MaxState() const override { return 7; }
    bool TakesOneHitPerCombination() const override { return true; }
    void AfterHit() override;
};
