#pragma once

#include "gameplay/chips/ChipBaseView.h"

/// Nothing hurts it: it is collected when a move has brought it to the lowest cell of its column.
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

/// Runs away: after each action of the player that took nothing below it, it climbs over the chip above it.
class ChipHamsterView : public ChipPetView {
    COMPONENT(ChipHamsterView, ChipPetView)
public:
    /// From the floor to its goal, which counts it then: a leap to its plate on the table cloth, or over the
    /// goals above the board and down on them.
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

    std::optional<Vector2Int> _savedPos; ///< where it stood when the player's move began to hit
    bool _isSwapped = false;
    DelayedCall _retry;
};
