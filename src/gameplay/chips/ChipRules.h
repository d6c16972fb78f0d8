#pragma once

#include "core/ChipType.h"
#include "engine/core/Geometry.h"
#include "gameplay/board/GamePlayConst.h"

#include <string>

/// What a kind of chip can say of itself. The answers here are those of a plain one: it covers one cell, is
/// taken by the first hit, and has no state. A kind overrides those that are different.
class ChipRules {
public:
    virtual ~ChipRules() = default;

    // --- Its size ---

    virtual int Width() const { return 1; }
    virtual int Height() const { return 1; }
    /// Which way it extends from its own cell.
    virtual Vector2Int DeltaPositionFromMainChip() const { return {1, 1}; }
    bool IsSingle() const { return Width() == 1 && Height() == 1; }

    // --- Hits ---

    /// A tap or a swap sets it off.
    virtual bool IsCollectOnClick() const { return false; }
    /// Do hits on its neighbours' layer count for it, when a chip of this kind is matched beside it?
    virtual bool OnNearCollectAvailable(ChipType type) const { return false; }
    virtual bool IsLockingWhenStateChanging() const { return false; }
    /// False for what stays whatever hits it.
    virtual bool IsDestroyable() const { return true; }
    /// Does honey over its own cell take the hits on it? A big chip is hit where it looks out.
    virtual bool IsShieldedByHoney() const { return IsSingle(); }

    // --- What a hit is worth to flying bombs, mixers and the bot ---

    /// False while a hit would do nothing for the goals: a closed burger, a shelf's item that was taken.
    virtual bool IsHitUseful() const { return true; }
    /// Can a booster be aimed at it now?
    virtual bool TakesBoosters() const { return true; }
    /// Lies on a shelf or a conveyor, and is taken piece by piece.
    virtual bool IsShelfItem() const { return false; }
    /// Does a hit help a goal of another kind: that of what this machine makes?
    virtual bool ServesGoal(ChipType goal) const { return false; }
    /// The points of such a hit now.
    virtual int PointsForGoal(ChipType goal) const { return ServesGoal(goal); }

    // --- As a level would write it ---

    virtual int SavedState() const { return 0; }
    virtual int SavedParam() const { return 0; }
    /// The same as reports of moves tell it, without what only says how big the chip is.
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
    /// Under which the configuration tells how much flying bombs want it: a state, or "default".
    virtual std::string PropellerWeightKey() const { return "default"; }
};
