#pragma once

#include "gameplay/chips/ChipWithStateView.h"

/// Is never taken: every hit pops a toast for its goal, until that is reached.
class ChipToasterView : public ChipBaseView {
    COMPONENT(ChipToasterView, ChipBaseView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    Promise<> Collect(const CombinationPtr& combination) override;
    bool IsGoalCompleted() const { return _isGoalCompleted; }

    bool OnNearCollectAvailable(ChipType) const override { return true; }
    bool IsDestroyable() const override { return false; }
    bool TakesBoosters() const override { return !_isGoalCompleted; }
    int SortDefault() const override { return GamePlayConst::DEFAULT_CHIP_SORT + 1; }

protected:
    std::string PropellerWeightKey() const override { return _isGoalCompleted ? "default" : "1"; }

private:
    Promise<> Finish();

    bool _isGoalCompleted = false;
};

/// The base of the machines of two by two cells.
class ChipBigMachineView : public ChipWithStateView {
    COMPONENT(ChipBigMachineView, ChipWithStateView)
public:
    int Width() const override { return 2; }
    int Height() const override { return 2; }
    int SortDefault() const override { return GamePlayConst::DEFAULT_CHIP_SORT + 1; }

protected:
    void PlayHitSound() override { PlayKindSound(CurrentState()); }
};

/// Bakes a pie in five blasts; matches beside it do nothing.
class ChipOvenView : public ChipBigMachineView {
    COMPONENT(ChipOvenView, ChipBigMachineView)
public:
    bool IsLockingWhenStateChanging() const override { return true; }

protected:
    int MaxState() const override { return 5; }
    bool ReadsState() const override { return false; }
    bool TakesOneHitPerCombination() const override { return true; }
};

/// Its first hit opens the door; each further one brings out something for the goal.
class ChipCupboardView : public ChipBigMachineView {
    COMPONENT(ChipCupboardView, ChipBigMachineView)
public:
    bool IsDoorState() const { return CurrentState() == MaxState() - 1; }
    bool IsLockingWhenStateChanging() const override { return IsDoorState(); }

protected:
    bool CountsHit() const override { return !IsDoorState(); }
    bool PausesAfterHit() const override { return IsDoorState() && !GamePlayConst::IsHeadless(); }
};

/// Ten cups; every chip of a match and every cell of a blast takes one.
class ChipDishwasherView : public ChipCupboardView {
    COMPONENT(ChipDishwasherView, ChipCupboardView)
public:
    bool OnNearCollectAvailable(ChipType) const override { return true; }

protected:
    int MaxState() const override { return 11; }
    /// What opens the door takes no cup, also where nobody waits for the door.
    bool TakesOneHitPerCombination() const override { return CurrentState() >= MaxState() - 1; }
};
