#pragma once

#include "gameplay/chips/ChipTiledBaseView.h"
#include "gameplay/chips/ChipWithStateView.h"

// What generators sow, and what levels may also lay out themselves.

/// One or two layers under the chips, hit when they are taken. It may hide something.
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

/// Lies under the chips and goes with the first of them.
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

/// Dough over the chips: they fall through under it, but can't be played until a match beside it clears it.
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
