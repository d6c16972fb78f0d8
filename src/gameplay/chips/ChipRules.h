#pragma once

#include "core/ChipType.h"
#include "engine/core/Geometry.h"
#include "gameplay/board/GamePlayConst.h"

#include <string>

/// The properties in which kinds of chips differ. By default, a chip covers one cell, is taken by the first
/// hit, and has no state. A kind overrides what is different.
class ChipRules {
public:
    virtual ~ChipRules() = default;

    // --- Its size ---

    virtual int Width() const { return 1; }
    virtual int Height() const { return 1; }
    /// The directions in which a big chip extends from its own cell: 1 is to the right or up, -1 to the left
    /// or down.
    virtual Vector2Int DeltaPositionFromMainChip() const { return {1, 1}; }
    bool IsSingle() const { return Width() == 1 && Height() == 1; }

    // --- Hits ---

    /// True if a tap or a swap sets the chip off, as with bombs.
    virtual bool IsCollectOnClick() const { return false; }
    /// True if the chip is hit when a chip of kind `type` is matched beside it.
    virtual bool OnNearCollectAvailable(ChipType type) const { return false; }
    virtual bool IsLockingWhenStateChanging() const { return false; }
    /// False for machines that no hit takes off the board, such as a toaster, and for things that stand on a
    /// shelf or a conveyor.
    virtual bool IsDestroyable() const { return true; }
    /// True if honey over the chip's own cell protects the chip from most hits.
    virtual bool IsShieldedByHoney() const { return IsSingle(); }

    // --- What a hit is worth ---

    /// False only if a hit on the chip would achieve nothing, as on a closed burger.
    virtual bool IsHitUseful() const { return true; }
    /// False only if boosters have no effect on the chip, as on a toaster whose goal is reached.
    virtual bool TakesBoosters() const { return true; }
    /// True for a thing that stands on a shelf or a conveyor.
    virtual bool IsShelfItem() const { return false; }
    /// True if hits on this kind of chip can help a goal that asks for another kind. A cashbox, for instance,
    /// serves the goal of coins.
    virtual bool ServesGoal(ChipType goal) const { return false; }
    /// How many points a hit on this chip is worth now for a goal that asks for `goal`, another kind of chip.
    virtual int PointsForGoal(ChipType goal) const { return ServesGoal(goal); }

    // --- As a level would write it ---

    virtual int SavedState() const { return 0; }
    virtual int SavedParam() const { return 0; }
    /// Return the state and the parameter that lessons look at, for example. By default, both are the saved
    /// values.
    virtual int EffectiveState() const { return SavedState(); }
    virtual int EffectiveParam() const { return SavedParam(); }

    // --- Who is drawn over whom ---

    virtual int SortDefault() const { return GamePlayConst::DEFAULT_CHIP_SORT; }
    virtual int SortOnCollect() const { return GamePlayConst::DEFAULT_CHIP_SORT_ON_COLLECT; }

protected:
    // --- What its end is like ---

    virtual bool AffectNearCellsOnCollect() const { return false; }
    virtual bool NeedToDestroyOnCollect() const { return true; }
    virtual bool CountWhenCollecting() const { return true; }
    virtual bool CollectInStatsAfterAnimEnd() const { return false; }
    virtual float DelayToPlayCollectSound() const { return 0; }
    /// The chip's key in the table of weights by which propellers choose their targets: a number, such as its
    /// hit points, or "default".
    virtual std::string PropellerWeightKey() const { return "default"; }
};
