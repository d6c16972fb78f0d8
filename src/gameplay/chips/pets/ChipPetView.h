#pragma once

#include "gameplay/chips/ChipBaseView.h"

/// An animal that is collected when it moves into the lowest cell of its column. Above that cell, hits have
/// no effect on it.
class ChipPetView : public ChipBaseView {
    COMPONENT(ChipPetView, ChipBaseView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    int SortDefault() const override { return GamePlayConst::DEFAULT_CHIP_SORT + 1; }
    int SortOnCollect() const override { return GamePlayConst::DEFAULT_CHIP_SORT_ON_COLLECT + 1; }
};

class ChipCatView : public ChipPetView {
    COMPONENT(ChipCatView, ChipPetView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;

protected:
    Promise<> CollectAnimation(const CombinationPtr& combination) override;
};

/// A hamster that flees upwards: after each move of the player that hits no cell below it, it changes places
/// with the chip above it.
class ChipHamsterView : public ChipPetView {
    COMPONENT(ChipHamsterView, ChipPetView)
public:
    /// How long a collected hamster needs to reach its goal, which then counts it: a leap to its plate on the
    /// section's table cloth, or in the lowest section a leap above the level's goals and a drop onto them.
    static constexpr float LeapSeconds = 0.8f, DropSeconds = 0.25f;

    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;

protected:
    bool CollectInStatsAfterAnimEnd() const override { return true; }
    Promise<> CollectAnimation(const CombinationPtr& combination) override;

private:
    void SavePos(CellView* cellFrom, CellView* cellTo);
    void OnPlayfieldMove();
    void MoveUp();
    Promise<> PlayJump();

    std::optional<Vector2Int> _savedPos; ///< the hamster's position when the player's move began to hit chips
    bool _isSwapped = false;
    DelayedCall _retry;
};
