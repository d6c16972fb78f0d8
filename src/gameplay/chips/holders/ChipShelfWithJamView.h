#pragma once

#include "gameplay/chips/holders/ChipHolderView.h"

/// Up to four jars; the state has the colour of one in each byte.
class ChipShelfWithJamView : public ChipHolderView {
    COMPONENT(ChipShelfWithJamView, ChipHolderView)
public:
    static constexpr int MaxJars = 4;

    /// Without the empty places.
    static std::vector<ChipColor> ConvertItemStateToColors(int state);
    /// All four places; an empty one gets a red jar.
    static std::vector<ChipColor> ConvertItemStateToColorsInEditor(int state);
    static int ConvertColorsToItemState(std::span<const ChipColor> colors);

    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    bool IsLockingWhenStateChanging() const override { return true; }
    int Width() const override { return 2; }
    int Height() const override { return 2; }
    int SortDefault() const override { return GamePlayConst::DEFAULT_CHIP_SORT + 2; }
    int SavedState() const override { return ConvertColorsToItemState(Colors()); }

protected:
    void OnItemTaken(ChipColor color) override;
    Promise<> CollectAnimation(const CombinationPtr& combination) override;
};
