#pragma once

#include "gameplay/chips/ChipWithStateView.h"

class GameGoal;

/// An obstacle whose last hit puts new chips of one kind into its own cells and those around them. The goal
/// that asks for this kind is raised by the number of chips that are added.
class ChipBaseCollectGeneratorView : public ChipWithStateView {
    COMPONENT(ChipBaseCollectGeneratorView, ChipWithStateView)
public:
    static constexpr const char* SowTag = "ChipBaseCollectGeneratorView.CreateChip";

    bool OnNearCollectAvailable(ChipType) const override { return true; }
    bool IsLockingWhenStateChanging() const override { return true; }
    int SortDefault() const override { return GamePlayConst::DEFAULT_CHIP_SORT + 1; }

protected:
    virtual ChipType GeneratorChipType() const = 0;
    /// Puts a new chip into the cell, if there is room. Called for each cell after its delay.
    virtual void CreateChipCallback(CellView& cell);
    /// Puts a new chip into the cell, and lets its goal ask for one more. `Put` leaves the goal as it is.
    void Sow(CellView& cell, ChipLayer layer, int state = 0);
    void Put(CellView& cell, ChipLayer layer, int state);

    float TimeToFreeCell() const override { return 0.5f; }
    void PlayHitSound() override { PlayKindSound(CurrentState()); }
    void AfterHit() override;

private:
    /// The goal that asks for the kind of chip that this obstacle makes, or null.
    GameGoal* SownGoal() const;
    Promise<> SowAround();
    Promise<> SowLater(Ref<CellView> cell);
};

/// A bear made of rice, whose last hit leaves rice in two layers.
class ChipRiceBearView : public ChipBaseCollectGeneratorView {
    COMPONENT(ChipRiceBearView, ChipBaseCollectGeneratorView)
public:
    int Width() const override { return 2; }
    int Height() const override { return 2; }

protected:
    int MaxState() const override { return 5; }
    ChipType GeneratorChipType() const override { return ChipType::RICE; }
    void CreateChipCallback(CellView& cell) override;
};

class ChipPastryGeneratorView : public ChipBaseCollectGeneratorView {
    COMPONENT(ChipPastryGeneratorView, ChipBaseCollectGeneratorView)
public:
    int SortOnCollect() const override { return GamePlayConst::DEFAULT_TOP_CHIP_SORT + 10; }

protected:
    int MaxState() const override { return 2; }
    ChipType GeneratorChipType() const override { return ChipType::PASTRY; }
    void CreateChipCallback(CellView& cell) override;
};

class ChipIceCreamBucketView : public ChipBaseCollectGeneratorView {
    COMPONENT(ChipIceCreamBucketView, ChipBaseCollectGeneratorView)
protected:
    int MaxState() const override { return 2; }
    float TimeToFreeCell() const override { return 0.1f; }
    ChipType GeneratorChipType() const override { return ChipType::ICE_CREAM; }
};
