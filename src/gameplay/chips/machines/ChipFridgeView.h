#pragma once

#include "gameplay/chips/machines/ChipKitchenMachines.h"

/// A fridge with six bottles. Its door opens only at a direct hit, as by a bomb. After that, each hit fires a
/// bottle at the cell where it is most useful, and a match beside the fridge is enough.
class ChipFridgeView : public ChipCupboardView {
    COMPONENT(ChipFridgeView, ChipCupboardView)
public:
    bool OnNearCollectAvailable(ChipType) const override { return CurrentState() < MaxState(); }

protected:
    int MaxState() const override { return 7; }
    bool TakesOneHitPerCombination() const override { return true; }
    void AfterHit() override;
};
