#pragma once

#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/PackedState.h"

/// An object hidden below rice or other chips of the bottom layer, where no hit reaches it. It is collected
/// when the last of these chips is gone.
class ChipHiddenView : public ChipBaseView {
    COMPONENT(ChipHiddenView, ChipBaseView)
public:
    /// Sets up the object. `state` packs its width and height.
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    Promise<> Collect(const CombinationPtr& combination) override;
    bool CanBeCollected() const;

    int Width() const override { return _size.x; }
    int Height() const override { return _size.y; }
    int SortDefault() const override { return GamePlayConst::DEFAULT_HIDDEN_BOTTOM_CHIP_SORT; }
    int SortOnCollect() const override { return GamePlayConst::PARTICLES_SORT + 1; }
    int SavedState() const override { return PackedState::Of(_size); }

protected:
    Promise<> CollectAnimation(const CombinationPtr& combination) override;

private:
    Vector2Int _size{1, 1};
};
