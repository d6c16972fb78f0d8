#pragma once

#include "gameplay/chips/ChipBombAbstractView.h"

/// Blasts the square around itself, the nearest cells first; a bigger one, and more slowly, when two of them
/// were swapped.
class ChipTNTBombView : public ChipBombAbstractView {
    COMPONENT(ChipTNTBombView, ChipBombAbstractView)
public:
    static constexpr int DEFAULT_FORCE = 2;
    static constexpr int DOUBLE_TNT_FORCE = 4;

    /// Half the side of the square, without the middle.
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
