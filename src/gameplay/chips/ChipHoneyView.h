#pragma once

#include "gameplay/chips/ChipTiledBaseView.h"

/// Lies under the chips and is hit when they are taken. Honey spreads: after every action of the player that
/// hit none, one more cell of it is covered.
class ChipHoneyBottomView : public ChipTiledBaseView {
    COMPONENT(ChipHoneyBottomView, ChipTiledBaseView)
public:
    /// False when honey was hit since the last action of the player.
    static inline bool NeedToGenerateHoneyTop = true;
    /// At the end of an action of the player.
    static void Spread(GridView& grid);

    Promise<> Collect(const CombinationPtr& combination) override;
    int SortDefault() const override { return GamePlayConst::DEFAULT_BOTTOM_CHIP_SORT; }
    int SortOnCollect() const override { return GamePlayConst::DEFAULT_BOTTOM_CHIP_SORT; }

protected:
    ChipLayer JoiningLayer() const override { return ChipLayer::BOTTOM; }
    float TimeToFreeCell() const override { return 0; }
};

/// Covers a chip, which can neither be moved nor taken until the honey is gone; its hits go to the honey.
class ChipHoneyTopView : public ChipBaseView {
    COMPONENT(ChipHoneyTopView, ChipBaseView)
public:
    Promise<> Collect(const CombinationPtr& combination) override;
    int SortDefault() const override { return GamePlayConst::DEFAULT_TOP_CHIP_SORT; }
    int SortOnCollect() const override { return GamePlayConst::DEFAULT_TOP_CHIP_SORT; }
};
