#pragma once

#include "gameplay/chips/ChipTiledBaseView.h"
#include "gameplay/chips/ChipWithStateView.h"

#include <vector>

class ChipShelfInnerBaseView;

/// One tile of a shelf, below the item that stands on it. All tiles of a section with the same kind and the
/// same number are one shelf. Hits have no effect on them: the whole shelf disappears when its last item has
/// been collected.
class ChipShelfBaseView : public ChipTiledBaseView {
    COMPONENT(ChipShelfBaseView, ChipTiledBaseView)
public:
    /// Sets up the tile. `state` is the number of the shelf to which it belongs.
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    int State() const { return _state; }

    /// All tiles of this shelf, and all items that stand on them.
    std::vector<ChipShelfBaseView*> GetAllTiles() const;
    std::vector<ChipShelfInnerBaseView*> GetAllInners() const;
    bool IsEmpty() const;
    void CollectAll();

    int SortDefault() const override { return GamePlayConst::DEFAULT_BOTTOM_CHIP_SORT; }
    int SortOnCollect() const override { return GamePlayConst::DEFAULT_BOTTOM_CHIP_SORT; }
    int SavedState() const override { return _state; }

protected:
    ChipLayer JoiningLayer() const override { return ChipLayer::BOTTOM; }
    bool Joins(const ChipTiledBaseView& other) const override { return other.SavedState() == _state; }
    float TimeToFreeCell() const override { return 0; }

private:
    int _state = 0;
};

/// An item that stands on a shelf. Its last hit counts it for the goal, but the item stays on the board until
/// the whole shelf disappears.
class ChipShelfInnerBaseView : public ChipWithStateView {
    COMPONENT(ChipShelfInnerBaseView, ChipWithStateView)
public:
    bool Collected() const { return _collected; }
    /// The shelf's tile below this item. Null if a faulty level has put none there.
    ChipShelfBaseView* Shelf() const;

    bool OnNearCollectAvailable(ChipType) const override { return true; }
    bool IsDestroyable() const override { return false; }
    bool IsShelfItem() const override { return true; }
    bool IsHitUseful() const override { return CurrentState() > 0; }

protected:
    /// Lets the item wobble, as when another item of its shelf was collected.
    virtual void PlayPushAnimation() = 0;

    bool GoesWithLastHit() const override { return false; }
    bool CountsHit() const override { return CurrentState() == 0; }
    void PlayHitSound() override { PlayKindSound(CurrentState()); }
    void AfterHit() override;

private:
    bool _collected = false;
};

class ChipPlateShelfView : public ChipShelfBaseView {
    COMPONENT(ChipPlateShelfView, ChipShelfBaseView)
};

class ChipPlateView : public ChipShelfInnerBaseView {
    COMPONENT(ChipPlateView, ChipShelfInnerBaseView)
public:
    int SavedState() const override { return 0; }

protected:
    int MaxState() const override { return 1; }
    bool ReadsState() const override { return false; }
    void PlayPushAnimation() override;
};
