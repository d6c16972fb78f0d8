#pragma once

#include "gameplay/chips/ChipWithStateView.h"

/// A dish that is open (state 1) or closed (0), and can be taken only while it is open.
class ChipLiddedView : public ChipWithStateView {
    COMPONENT(ChipLiddedView, ChipWithStateView)
public:
    bool IsClosed() const { return CurrentState() == 0; }
    bool OnNearCollectAvailable(ChipType) const override { return true; }
    int SortDefault() const override { return GamePlayConst::DEFAULT_CHIP_SORT + 1; }

protected:
    void Open();
    void Close();

    int MaxState() const override { return 1; }
    bool ReadsState() const override { return false; }
    std::string StepClip() const override { return "collect"; }
};

/// A burger that opens or closes after each move of the player.
class ChipBurgerView : public ChipLiddedView {
    COMPONENT(ChipBurgerView, ChipLiddedView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    bool IsHitUseful() const override { return !IsClosed(); }

private:
    Promise<> SwitchAfterRest();
    void SwitchLock();

    int _switchesDue = 0;
};

/// A waffle that the first hit opens and the second one takes. After a move or two without the second hit,
/// the waffle closes again.
class ChipWaffleView : public ChipLiddedView {
    COMPONENT(ChipWaffleView, ChipLiddedView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    Promise<> Collect(const CombinationPtr& combination) override;

protected:
    int DefaultState() const override { return 0; }

private:
    void OnPlayerActionEndEvent();
    void PlayLidSound() const;

    bool _availableToLock = true;
};
