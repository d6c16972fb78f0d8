#pragma once

#include "gameplay/chips/ChipWithStateView.h"

/// A box from which three cats jump at its last hit, to the highest cells where they can land. A cat without
/// such a cell counts for the goal at once.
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
