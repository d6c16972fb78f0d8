#pragma once

#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/HitMemory.h"

/// A chip with hit points: each hit takes one of them, and the last takes the chip. Kinds say how many they
/// can have, which hits they feel, and what a hit sets off; the animation has a clip for every step down
/// ("st_2-1") and one for every state ("st_1").
class ChipWithStateView : public ChipBaseView {
    COMPONENT(ChipWithStateView, ChipBaseView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    Promise<> Collect(const CombinationPtr& combination) override;

    int CurrentState() const { return _currentState; }
    int SavedState() const override { return _currentState; }
    /// A pause ends by itself, perhaps during the swap.
    bool WasLockedForDestroyingBeforeSwap() const override { return LockedForDestroying && !_isPaused; }

protected:
    virtual int MaxState() const = 0;
    /// For a level that says 0.
    virtual int DefaultState() const { return MaxState(); }
    /// Otherwise it begins with the default, whatever a level file says.
    virtual bool ReadsState() const { return true; }

    // --- A hit ---

    /// Asked in the state before the hit.
    virtual bool TakesOneHitPerCombination() const { return false; }
    /// Otherwise it stays, deaf, at state 0.
    virtual bool GoesWithLastHit() const { return true; }
    /// The rest is asked in the state after it. Does one that it survives count for its goal?
    virtual bool CountsHit() const { return false; }
    /// Is it locked until the step has been seen?
    virtual bool PausesAfterHit() const { return IsLockingWhenStateChanging(); }
    /// Of a hit that it survives.
    virtual void PlayHitSound() {}
    /// Of every hit, the last too. On a headless board the chip is gone by then.
    virtual void AfterHit() {}

    /// What leads into the present state, and what is seen while it lasts.
    virtual std::string StepClip() const;
    virtual std::string RestClip() const;

    std::string PropellerWeightKey() const override { return std::to_string(_currentState); }
    Promise<> CollectAnimation(const CombinationPtr& combination) override;

    void SetState(int state);
    /// Plays the clip, then rests. Resolved when it has been seen.
    Promise<> ShowStep(const std::string& clip);
    void Rest();
    /// Locks it against hits until then.
    void Pause(const Promise<>& end);

private:
    Promise<> SurviveHit();

    HitMemory _hits;
    int _currentState = 0;
    int _stepsShown = 0;
    bool _isPaused = false;
};
