#pragma once

#include "gameplay/chips/ChipBaseView.h"

/// A chip with hit points: each hit takes one of them, and the last takes the chip. Kinds say how many they
/// can have, which hits they feel, and whether they fall; the animation has a clip for every step down
/// ("st_2-1") and one for every state ("st_1").
class ChipWithStateView : public ChipBaseView {
    COMPONENT(ChipWithStateView, ChipBaseView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    Promise<> Collect(const CombinationPtr& combination) override;

    int CurrentState() const { return _currentState; }
    int SavedState() const override { return _currentState; }

protected:
    virtual int MaxState() const = 0;
    /// For a level that says 0.
    virtual int DefaultState() const { return MaxState(); }
    virtual bool Falls() const { return false; }
    /// A hit that it survives; the state is the one after it.
    virtual void PlayHitSound() {}

    std::string PropellerWeightKey() const override { return std::to_string(_currentState); }
    Promise<> CollectAnimation(const CombinationPtr& combination) override;
    /// Takes a hit point; resolved when that has been seen.
    Promise<> StepDown();

private:
    int _currentState = 0;
};
