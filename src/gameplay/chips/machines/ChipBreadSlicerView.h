#pragma once

#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/HitMemory.h"

enum class BreadSlicerDirection : std::int32_t { UP = 0, RIGHT = 1, DOWN = 2, LEFT = 3 };

/// A slicer with a loaf that covers a line of cells. Each hit shortens the loaf by one cell. When nothing of
/// the loaf is left, the slicer is collected.
class ChipBreadSlicerView : public ChipBaseView {
    COMPONENT(ChipBreadSlicerView, ChipBaseView)
public:
    /// Sets up the slicer. `state` is the direction of its loaf, `param` the length in cells, including the
    /// slicer's own.
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    Promise<> Collect(const CombinationPtr& combination) override;

    BreadSlicerDirection Direction() const { return _direction; }
    /// The length in cells, including the slicer's own. A hit shortens it at once, before the loaf is cut.
    int Length() const { return _length; }

    bool OnNearCollectAvailable(ChipType) const override { return true; }
    int Width() const override { return Step().x ? _covered : 1; }
    int Height() const override { return Step().y ? _covered : 1; }
    Vector2Int DeltaPositionFromMainChip() const override {
        return {Step().x < 0 ? -1 : 1, Step().y < 0 ? -1 : 1};
    }
    int SavedState() const override { return static_cast<int>(_direction); }
    int SavedParam() const override { return _length; }

protected:
    virtual void PlaySoundStart(SoundManager& sound) const;
    virtual void PlaySoundStop(SoundManager& sound) const;

    float TimeToFreeCell() const override { return 0.1f; }
    void OnChipDestroyed() override;

private:
    Vector2Int Step() const { return CellView::NEAR_CELLS[static_cast<std::size_t>(_direction)]; }
    Promise<> Cut();
    void StopCutting();

    HitMemory _hits;
    BreadSlicerDirection _direction = BreadSlicerDirection::UP;
    int _length = 1;
    int _covered = 1;
    bool _isCutting = false;
};

/// A slicer for candy. Matches beside it have no effect: it must be hit directly, as by a bomb.
class ChipCandySlicerView : public ChipBreadSlicerView {
    COMPONENT(ChipCandySlicerView, ChipBreadSlicerView)
public:
    bool OnNearCollectAvailable(ChipType) const override { return false; }

protected:
    void PlaySoundStart(SoundManager& sound) const override;
    void PlaySoundStop(SoundManager& sound) const override;
};
