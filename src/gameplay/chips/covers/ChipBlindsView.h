#pragma once

#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/PackedState.h"

/// Blinds that keep hits from a rectangle of cells. When a chip of their colour is taken, it flies to the
/// highest blinds of this colour and lowers their count by one. At 0 the blinds roll up.
class ChipBlindsView : public ChipBaseView {
    COMPONENT(ChipBlindsView, ChipBaseView)
public:
    /// The blinds to which this chip flies when it is taken: those of its colour that lie highest on the
    /// board, or null.
    static ChipBlindsView* FedBy(const ChipBaseView& chip);

    /// Sets up the blinds. `state` packs their width, their height, and the number of chips after which they
    /// roll up.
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
