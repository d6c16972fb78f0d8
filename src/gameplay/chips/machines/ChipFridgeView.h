#pragma once

#include "gameplay/chips/machines/ChipKitchenMachines.h"

/// A fridge with six bottles. Only a direct hit, as by a bomb, opens its door. After that, matches beside the
/// fridge hit it, too, and each hit fires a bottle at a cell of the board.
class ChipFridgeView : public ChipCupboardView {
    COMPONENT(ChipFridgeView, ChipCupboardView)
public:
    bool OnNearCollectAvailable(ChipType) const override { return CurrentState() < MaxState(); }

protected:
    int MaxState() const override { return 7; }
    bool TakesOneHitPerCombination() const override { return true; }
    void AfterHit() override;
};
