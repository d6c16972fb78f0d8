#pragma once

#include "gameplay/chips/ChipTiledBaseView.h"

/// Honey in the bottom layer of a cell. After a move of the player, honey can also appear on top of one such
/// cell (ChipHoneyTopView).
class ChipHoneyBottomView : public ChipTiledBaseView {
    COMPONENT(ChipHoneyBottomView, ChipTiledBaseView)
public:
    /// False if honey was hit after the last call of `Spread`. The next call then adds no honey.
    static inline bool NeedToGenerateHoneyTop = true;
    /// Puts honey on top of one random cell that has honey at the bottom and no cover. Does nothing if honey
    /// was hit after the last call.
    static void Spread(GridView& grid);

    Promise<> Collect(const CombinationPtr& combination) override;
    int SortDefault() const override { return GamePlayConst::DEFAULT_BOTTOM_CHIP_SORT; }
    int SortOnCollect() const override { return GamePlayConst::DEFAULT_BOTTOM_CHIP_SORT; }

protected:
    ChipLayer JoiningLayer() const override { return ChipLayer::BOTTOM; }
    float TimeToFreeCell() const override { return 0; }
};

/// Honey over a chip. The player can't swap the chip until the honey is gone, and most hits go to the honey
/// instead of the chip.
class ChipHoneyTopView : public ChipBaseView {
    COMPONENT(ChipHoneyTopView, ChipBaseView)
public:
    Promise<> Collect(const CombinationPtr& combination) override;
    int SortDefault() const override { return GamePlayConst::DEFAULT_TOP_CHIP_SORT; }
    int SortOnCollect() const override { return GamePlayConst::DEFAULT_TOP_CHIP_SORT; }
};
