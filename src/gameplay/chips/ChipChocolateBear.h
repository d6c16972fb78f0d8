#pragma once

#include "gameplay/chips/ChipWithStateView.h"

/// A chocolate bear of two by two cells. It is taken when it has no hit points left and has fallen to the
/// lowest cell of its column.
class ChipChocolateBear : public ChipWithStateView {
    COMPONENT(ChipChocolateBear, ChipWithStateView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    bool OnNearCollectAvailable(ChipType) const override { return true; }
    int Width() const override { return 2; }
    int Height() const override { return 2; }
    int SortDefault() const override { return GamePlayConst::DEFAULT_CHIP_SORT - 1; }

protected:
    int MaxState() const override { return 5; }
    bool ReadsState() const override { return false; }
    bool TakesOneHitPerCombination() const override { return true; }
    bool GoesWithLastHit() const override { return false; }
    void AfterHit() override { CheckToCollect(); }
    void PlayHitSound() override { PlayKindSound(CurrentState() + 1); }
    Promise<> CollectAnimation(const CombinationPtr& combination) override;

private:
    void CheckToCollect();
};
