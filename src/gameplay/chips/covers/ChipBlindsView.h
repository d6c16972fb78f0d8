#pragma once

#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/PackedState.h"

/// Shields a rectangle of cells from every hit. Each chip of its colour that is taken anywhere in the section
/// flies in and lowers its count; at 0 it rolls up.
class ChipBlindsView : public ChipBaseView {
    COMPONENT(ChipBlindsView, ChipBaseView)
public:
    /// The highest blinds of the chip's colour, or null.
    static ChipBlindsView* FedBy(const ChipBaseView& chip);

    /// The state packs size and count.
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    Promise<> Collect(const CombinationPtr& combination) override;
    void OnColorChipCollected(const ChipBaseView& chip) { FlyChip(chip.Position(), chip.Type()); }

    int Count() const { return _count; }
    bool TakesBoosters() const override { return _count == 0; }
    int Width() const override { return _size.x; }
    int Height() const override { return _size.y; }
    int SortDefault() const override { return GamePlayConst::DEFAULT_TOP_CHIP_SORT; }
    int SortOnCollect() const override { return GamePlayConst::DEFAULT_TOP_CHIP_SORT; }
    int SavedState() const override { return PackedState::Of(_size, _count); }
    int EffectiveState() const override { return _count; }

protected:
    float TimeToFreeCell() const override { return 0.5f; }
    Promise<> CollectAnimation(const CombinationPtr& combination) override;

private:
    Promise<> FlyChip(Vector2Int from, ChipType color);

    Vector2Int _size{1, 1};
    int _count = 0;
};
