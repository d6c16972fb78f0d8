#pragma once

#include "gameplay/chips/ChipBombAbstractView.h"

/// A bomb that hits all cells of the square around it. Two swapped TNT bombs make one bigger blast.
class ChipTNTBombView : public ChipBombAbstractView {
    COMPONENT(ChipTNTBombView, ChipBombAbstractView)
public:
    static constexpr int DEFAULT_FORCE = 2;
    static constexpr int DOUBLE_TNT_FORCE = 4;

    /// How many cells the blast reaches in each direction.
    int Force = DEFAULT_FORCE;

    Promise<> Collect(const CombinationPtr& combination) override;

protected:
    float TimeToFreeCell() const override;
    float DelayToPlayCollectSound() const override {
        return StartCollectDelay() * GamePlayConst::TIME_SCALE();
    }
    Promise<> CollectAnimation(const CombinationPtr& combination) override;

private:
    bool IsDouble() const { return Force != DEFAULT_FORCE; }
    float StartCollectDelay() const { return IsDouble() ? 1.5f : 0; }
};
