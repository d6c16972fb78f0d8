#pragma once

#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/HitMemory.h"

/// A chip with hit points, which are its state. A hit takes one of them, and most kinds leave the board with
/// the last one. The animation usually has a clip for each step down, such as "st_2-1", and one for each
/// state, such as "st_1".
class ChipWithStateView : public ChipBaseView {
    COMPONENT(ChipWithStateView, ChipBaseView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    Promise<> Collect(const CombinationPtr& combination) override;

    int CurrentState() const { return _currentState; }
    int SavedState() const override { return _currentState; }
    /// Returns false while the chip pauses after a hit, because that pause may end during the swap.
    bool WasLockedForDestroyingBeforeSwap() const override { return LockedForDestroying && !_isPaused; }

protected:
    virtual int MaxState() const = 0;
    /// The hit points of a chip for which the level gives none.
    virtual int DefaultState() const { return MaxState(); }
    /// False if the chip ignores the state that a level file gives it.
    virtual bool ReadsState() const { return true; }

    // --- A hit ---

    /// True if a match or blast that reaches several cells of the chip counts as one hit. Asked before the
    /// hit changes the state.
    virtual bool TakesOneHitPerCombination() const { return false; }
    /// False if the chip can stay on the board after its last hit.
    virtual bool GoesWithLastHit() const { return true; }
    /// True if a hit that the chip survives counts for its goal. Asked after the hit has changed the state,
    /// as is `PausesAfterHit`.
    virtual bool CountsHit() const { return false; }
    /// True if the chip ignores further hits for a moment after this one.
    virtual bool PausesAfterHit() const { return IsLockingWhenStateChanging(); }
    /// Plays the sound of a hit that the chip survives.
    virtual void PlayHitSound() {}
    /// Called after each hit that takes a hit point, also after the one that takes the chip. On a headless
    /// board, the chip's object may already be destroyed then.
    virtual void AfterHit() {}

    /// The clip that leads into the present state, and the one that is repeated after it.
    virtual std::string StepClip() const;
    virtual std::string RestClip() const;

    std::string PropellerWeightKey() const override { return std::to_string(_currentState); }
    Promise<> CollectAnimation(const CombinationPtr& combination) override;

    void SetState(int state);
    /// Plays the clip once, and then repeats `RestClip`. Resolved when the first clip has ended.
    Promise<> ShowStep(const std::string& clip);
    void Rest();
    /// Locks the chip against hits, and unlocks it when `end` is resolved.
    void Pause(const Promise<>& end);

private:
    Promise<> SurviveHit();

    HitMemory _hits;
    int _currentState = 0;
    int _stepsShown = 0;
    bool _isPaused = false;
};
