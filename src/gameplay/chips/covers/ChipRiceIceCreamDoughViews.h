#pragma once

#include "gameplay/chips/ChipTiledBaseView.h"
#include "gameplay/chips/ChipWithStateView.h"

// Chips that the obstacles and machines in `generators/` put onto the board. Levels can place them, too.

/// One or two layers of rice in the bottom layer of a cell. The rice is hit together with a colour chip over
/// it, and may cover a hidden object.
class ChipRiceView : public ChipWithStateView {
    COMPONENT(ChipRiceView, ChipWithStateView)
public:
    static constexpr int MAX_STATE = 2;

    int SortDefault() const override { return GamePlayConst::DEFAULT_BOTTOM_CHIP_SORT + 1; }
    int SortOnCollect() const override { return GamePlayConst::DEFAULT_BOTTOM_CHIP_SORT; }

protected:
    int MaxState() const override { return MAX_STATE; }
    int DefaultState() const override { return 1; }
    float TimeToFreeCell() const override { return 0; }
    void PlayHitSound() override { PlayKindSound(CurrentState() + 1); }
    void PlayCollectSound() override { PlayHitSound(); }
    void AfterHit() override;
};

/// Ice cream in the bottom layer of a cell. It disappears when a colour chip over it is hit.
class ChipIceCreamView : public ChipBaseView {
    COMPONENT(ChipIceCreamView, ChipBaseView)
public:
    Promise<> Appear() override;
    int SortDefault() const override { return GamePlayConst::DEFAULT_BOTTOM_CHIP_SORT; }
    int SortOnCollect() const override { return GamePlayConst::DEFAULT_BOTTOM_CHIP_SORT; }

protected:
    float TimeToFreeCell() const override { return 0; }
    Promise<> CollectAnimation(const CombinationPtr& combination) override;
};

/// Dough over a cell. Chips can still fall into the cell and out of it, but the player can't swap or match
/// them there. A match beside the dough removes it.
class ChipPastryView : public ChipTiledBaseView {
    COMPONENT(ChipPastryView, ChipTiledBaseView)
public:
    bool OnNearCollectAvailable(ChipType) const override { return true; }
    int SortDefault() const override { return GamePlayConst::DEFAULT_TOP_CHIP_SORT; }
    int SortOnCollect() const override { return GamePlayConst::DEFAULT_TOP_CHIP_SORT; }

protected:
    ChipLayer JoiningLayer() const override { return ChipLayer::TOP; }
    float TimeToFreeCell() const override { return 0; }
};
