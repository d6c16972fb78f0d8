#pragma once

#include "gameplay/chips/ChipTiledBaseView.h"

/// Honey in the bottom layer of a cell. After a move of the player that hits no honey, one more such cell
/// gets honey on top, too (ChipHoneyTopView).
class ChipHoneyBottomView : public ChipTiledBaseView {
    COMPONENT(ChipHoneyBottomView, ChipTiledBaseView)
public:
    /// False if the player's present move has hit honey, which then doesn't spread.
    static inline bool NeedToGenerateHoneyTop = true;
    /// Puts honey on top of one random cell that has honey at the bottom and no cover, unless the player's
    /// move has hit honey.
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
