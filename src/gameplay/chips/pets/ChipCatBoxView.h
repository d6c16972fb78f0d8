#pragma once

#include "gameplay/chips/ChipWithStateView.h"

/// With its last hit three cats jump out, to the highest cells that have room for them. A cat that finds none
/// counts at once, so that every box gives three.
class ChipCatBoxView : public ChipWithStateView {
    COMPONENT(ChipCatBoxView, ChipWithStateView)
public:
    static constexpr int GENERATE_COUNT = 3;

    bool OnNearCollectAvailable(ChipType) const override { return true; }
    int Width() const override { return 2; }
    int Height() const override { return 2; }
    int SortDefault() const override { return GamePlayConst::DEFAULT_CHIP_SORT + 1; }

protected:
    int MaxState() const override { return 5; }
    bool ReadsState() const override { return false; }
    bool TakesOneHitPerCombination() const override { return true; }
    float TimeToFreeCell() const override { return 0.6f; }
    void OnTaken() override { GenerateChips(); }
    void AfterHit() override;

private:
    void GenerateChips();
    CellView* ChooseTarget() const;
};
