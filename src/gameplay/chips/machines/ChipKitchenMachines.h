#pragma once

#include "gameplay/chips/ChipWithStateView.h"

/// A toaster, which no hit takes off the board. Each hit makes a toast, which counts for the goal, until the
/// goal is reached.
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

/// The base class of machines that cover two by two cells.
class ChipBigMachineView : public ChipWithStateView {
    COMPONENT(ChipBigMachineView, ChipWithStateView)
public:
    int Width() const override { return 2; }
    int Height() const override { return 2; }
    int SortDefault() const override { return GamePlayConst::DEFAULT_CHIP_SORT + 1; }

protected:
    void PlayHitSound() override { PlayKindSound(CurrentState()); }
};

/// An oven that bakes a pie in five hits. Matches beside it have no effect: it must be hit directly, as by a
/// bomb.
class ChipOvenView : public ChipBigMachineView {
    COMPONENT(ChipOvenView, ChipBigMachineView)
public:
    bool IsLockingWhenStateChanging() const override { return true; }

protected:
    int MaxState() const override { return 5; }
    bool ReadsState() const override { return false; }
    bool TakesOneHitPerCombination() const override { return true; }
};

/// A machine with a door. The first hit opens it, and each further hit takes out something that counts for
/// the goal.
class ChipCupboardView : public ChipBigMachineView {
    COMPONENT(ChipCupboardView, ChipBigMachineView)
public:
    bool IsDoorState() const { return CurrentState() == MaxState() - 1; }
    bool IsLockingWhenStateChanging() const override { return IsDoorState(); }

protected:
    bool CountsHit() const override { return !IsDoorState(); }
    bool PausesAfterHit() const override { return IsDoorState() && !GamePlayConst::IsHeadless(); }
};

/// A dishwasher with ten cups. Once its door is open, a match or a blast can take several cups at once.
class ChipDishwasherView : public ChipCupboardView {
    COMPONENT(ChipDishwasherView, ChipCupboardView)
public:
    bool OnNearCollectAvailable(ChipType) const override { return true; }

protected:
    int MaxState() const override { return 11; }
    /// True until the first cup is taken, so that the match or blast that opens the door takes no cup.
    bool TakesOneHitPerCombination() const override { return CurrentState() >= MaxState() - 1; }
};
