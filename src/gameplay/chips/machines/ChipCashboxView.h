#pragma once

#include "core/UpCall.h"
#include "gameplay/chips/ChipWithStateView.h"
#include "gameplay/chips/PackedState.h"

/// A cashbox whose last hit pays the sum on its display. This sum grows whenever another cashbox of the
/// section is taken. Each earlier hit pays a small, fixed sum.
class ChipCashboxView : public ChipWithStateView {
    COMPONENT(ChipCashboxView, ChipWithStateView)
public:
    /// The number of purchases that the player has made, on which the coins in a cashbox depend.
    static inline ModelCall<int()> PayCount;

    /// Sets up the cashbox. `state` is the number of hits that it takes; `param` packs its width, its height
    /// and its coins.
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    /// The coins that the level puts into the cashbox, and the coins that its last hit pays.
    int RealCount() const { return _realCount; }
    int Count() const { return _count; }
    /// Sets the coins to the number from the level, which doesn't depend on the player's purchases.
    void ForgetPayments();

    bool OnNearCollectAvailable(ChipType) const override { return true; }
    bool ServesGoal(ChipType goal) const override { return goal == ChipType::MONEY; }
    int PointsForGoal(ChipType goal) const override { return 2 * ServesGoal(goal); }
    int Width() const override { return _size.x; }
    int Height() const override { return _size.y; }
    int SortDefault() const override { return GamePlayConst::DEFAULT_CHIP_SORT + 10; }
    int SavedParam() const override { return PackedState::Of(_size, _realCount); }
    int EffectiveParam() const override { return _realCount; }

protected:
    int MaxState() const override { return 999; }
    int DefaultState() const override { return 1; }
    bool TakesOneHitPerCombination() const override { return true; }
    float TimeToFreeCell() const override { return 2; }
    void PlayHitSound() override { PlayKindSound(0); }
    void AfterHit() override;
    std::string StepClip() const override { return CurrentState() > 0 ? "collect_1" : "collect_2"; }
    std::string RestClip() const override { return "idle"; }

private:
    void OnChipCountChange(int gridIndex, ChipType type, int count);
    void ShowCount();

    Vector2Int _size{1, 1};
    int _startState = 1;
    int _realCount = 0;
    int _count = 0;
};
