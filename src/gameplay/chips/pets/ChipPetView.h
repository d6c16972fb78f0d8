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

/// A hamster that flees upwards. After each move of the player that takes nothing below the hamster, it tries
/// to change places with the chip above it.
class ChipHamsterView : public ChipPetView {
    COMPONENT(ChipHamsterView, ChipPetView)
public:
    /// How many seconds a collected hamster leaps towards its goal, and then drops onto it. It drops only in
    /// the lowest section.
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
