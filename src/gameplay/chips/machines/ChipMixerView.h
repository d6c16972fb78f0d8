#pragma once

#include "gameplay/chips/ChipWithStateView.h"
#include "gameplay/chips/PackedState.h"

/// A mixer that can't be hit until it has all the batteries that it needs. Its last hit sends bubbles to
/// obstacles, or else to colour chips.
class ChipMixerView : public ChipWithStateView {
    COMPONENT(ChipMixerView, ChipWithStateView)
public:
    // The mixer's parameter packs two numbers: how many batteries it needs, and its rank in the order in
    // which mixers get them.
    static constexpr int GetStateByNeedBatteryAndOrder(int need, int order) {
        return need | order << NeedBits;
    }
    static constexpr int GetNeedBatteryByState(int param) { return PackedState::Bits(param, 0, NeedBits); }
    static constexpr int GetOrderByState(int param) { return param >> NeedBits; }

    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    Promise<> Collect(const CombinationPtr& combination) override;

    int Order() const { return _order; }
    int CurrentBatteryNeed() const { return _currentBatteryNeed; }
    bool IsCollectState() const { return _currentBatteryNeed == 0; }
    /// True if the mixer needs more batteries than are already flying to it.
    bool CanAddBattery() const { return _currentBatteryNeed > _currentBatteryAdd; }
    void OnBatteryCollected(const ChipBaseView& battery) { FlyChip(battery.Position(), battery.Id()); }

    bool OnNearCollectAvailable(ChipType) const override { return IsCollectState(); }
    bool TakesBoosters() const override { return IsCollectState(); }
    bool IsLockingWhenStateChanging() const override { return true; }
    int Width() const override { return 2; }
    int Height() const override { return 3; }
    int SortDefault() const override { return GamePlayConst::DEFAULT_CHIP_SORT + 1; }
    int SortOnCollect() const override { return GamePlayConst::BOMB_SORT_ON_COLLECT; }
    int SavedParam() const override { return GetStateByNeedBatteryAndOrder(_currentBatteryNeed, _order); }
    int EffectiveState() const override { return CurrentState() | _currentBatteryNeed << 8 | _order << 16; }
    int EffectiveParam() const override { return _currentBatteryNeed; }

protected:
    int MaxState() const override { return 5; }
    void PlayHitSound() override { PlayKindSound(CurrentState() + 1); }
    std::string RestClip() const override {
        return IsCollectState() ? ChipWithStateView::RestClip() : "st_cl";
    }
    std::string PropellerWeightKey() const override;
    Promise<> CollectAnimation(const CombinationPtr& combination) override;
    Promise<> GetFreeCellPromiseOnCollect() override { return _whirled; }

private:
    static constexpr int NeedBits = 7;

    Promise<> FlyChip(Vector2Int from, int batteryId);
    void AddBattery();
    void ShowCharge();
    Promise<> StartFlyBubbles();
    std::vector<CellView*> BubbleTargets() const;
    Promise<> FlyBubble(Ref<CellView> cell);

    int _order = 0;
    int _currentBatteryNeed = 0;
    int _maxBatteryNeed = 0;
    int _currentBatteryAdd = 0;
    Promise<> _whirled;
};

/// A battery on the board. When it is taken, it flies to the first mixer that still needs one.
class ChipMixerBatteryView : public ChipWithStateView {
    COMPONENT(ChipMixerBatteryView, ChipWithStateView)
public:
    bool OnNearCollectAvailable(ChipType) const override { return true; }
    bool ServesGoal(ChipType goal) const override { return goal == ChipType::MIXER; }

protected:
    int MaxState() const override { return 2; }
    float TimeToFreeCell() const override { return 0; }
    void PlayHitSound() override { PlayKindSound(0); }
    void OnTaken() override;
};
