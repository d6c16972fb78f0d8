#pragma once

#include "gameplay/chips/holders/ChipHolderView.h"

/// A shelf with up to four jars of jam. Each byte of its state is the colour of one jar.
class ChipShelfWithJamView : public ChipHolderView {
    COMPONENT(ChipShelfWithJamView, ChipHolderView)
public:
    static constexpr int MaxJars = 4;

    /// The colours of the jars in a state. Bytes without a jar are left out.
    static std::vector<ChipColor> ConvertItemStateToColors(int state);
    /// The colours of four jars in a state. A byte without a jar gives a red one.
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
