#pragma once

#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/HitMemory.h"

enum class BreadSlicerDirection : std::int32_t { UP = 0, RIGHT = 1, DOWN = 2, LEFT = 3 };

/// A machine with a loaf that reaches over a run of cells. Each hit draws the loaf in by one cell, one cut
/// after the other; when only the machine is left it is collected.
class ChipBreadSlicerView : public ChipBaseView {
    COMPONENT(ChipBreadSlicerView, ChipBaseView)
public:
    /// The state is its direction, the parameter its length.
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    Promise<> Collect(const CombinationPtr& combination) override;

    BreadSlicerDirection Direction() const { return _direction; }
    /// With the machine's own cell; what is hit but not cut yet is left out.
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

/// Too hard for matches beside it.
class ChipCandySlicerView : public ChipBreadSlicerView {
    COMPONENT(ChipCandySlicerView, ChipBreadSlicerView)
public:
    bool OnNearCollectAvailable(ChipType) const override { return false; }

protected:
    void PlaySoundStart(SoundManager& sound) const override;
    void PlaySoundStop(SoundManager& sound) const override;
};
