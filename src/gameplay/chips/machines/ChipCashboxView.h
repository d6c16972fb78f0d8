#pragma once

#include "core/UpCall.h"
#include "gameplay/chips/ChipWithStateView.h"
#include "gameplay/chips/PackedState.h"

/// Pays a little for each hit and the sum on its display for the last. That sum grows whenever another
/// cashbox of the section goes.
class ChipCashboxView : public ChipWithStateView {
    COMPONENT(ChipCashboxView, ChipWithStateView)
public:
    /// How often the player has paid, which makes cashboxes richer.
    static inline ModelCall<int()> PayCount;

    /// The state is the hits that it needs; the parameter packs size and money.
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    /// As the level says it, and as it will be paid.
    int RealCount() const { return _realCount; }
    int Count() const { return _count; }
    /// Shows the sum that the level says, whoever plays: for the level editor.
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
