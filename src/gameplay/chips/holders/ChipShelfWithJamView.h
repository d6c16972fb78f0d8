#pragma once

#include "gameplay/chips/holders/ChipHolderView.h"

/// A shelf with up to four jars of jam. Each byte of its state is the colour of one jar.
class ChipShelfWithJamView : public ChipHolderView {
    COMPONENT(ChipShelfWithJamView, ChipHolderView)
public:
    static constexpr int MaxJars = 4;

    /// Returns the colours of the jars. Each of the four bytes of `state` is the colour of one jar, or 0 for
    /// no jar.
    static std::vector<ChipColor> ConvertItemStateToColors(int state);
    /// Returns the colours of four jars, one from each byte of the state. A byte of 0 gives a red jar.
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
