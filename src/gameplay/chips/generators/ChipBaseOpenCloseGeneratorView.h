#pragma once

#include "gameplay/chips/ChipWithStateView.h"

/// A machine that no hit takes off the board. Every third hit throws up to three chips of one kind onto the
/// board. While enough of that kind lie there for the level's goal, the machine is closed, and hits have no
/// effect.
class ChipBaseOpenCloseGeneratorView : public ChipWithStateView {
    COMPONENT(ChipBaseOpenCloseGeneratorView, ChipWithStateView)
public:
    static constexpr int GenerateCount = 3;

    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    Promise<> Collect(const CombinationPtr& combination) override;
    bool CanDrop() const;

    bool OnNearCollectAvailable(ChipType) const override { return true; }
    bool IsDestroyable() const override { return false; }
    bool TakesBoosters() const override { return CanDrop(); }
    bool ServesGoal(ChipType goal) const override { return goal == GeneratedChip(); }
    int PointsForGoal(ChipType goal) const override { return ServesGoal(goal) && CanDrop(); }
    int SortDefault() const override { return GamePlayConst::DEFAULT_CHIP_SORT + 1; }
    int EffectiveState() const override { return CanDrop() ? CurrentState() : -1; }

protected:
    virtual ChipType GeneratedChip() const = 0;
    virtual bool CanThrowAt(const CellView& cell) const = 0;
    virtual Promise<> FlyToTarget(Ref<CellView> target) = 0;

    int MaxState() const override { return 3; }
    bool ReadsState() const override { return false; }
    bool GoesWithLastHit() const override { return false; }
    void AfterHit() override;
    std::string RestClip() const override;
    std::string PropellerWeightKey() const override { return CanDrop() ? "1" : "default"; }

private:
    void GenerateChips();
    void CheckClose();

    bool _looksClosed = false;
};

/// A machine that throws double layers of rice under chips and into free cells.
class ChipRiceGeneratorView : public ChipBaseOpenCloseGeneratorView {
    COMPONENT(ChipRiceGeneratorView, ChipBaseOpenCloseGeneratorView)
protected:
    ChipType GeneratedChip() const override { return ChipType::RICE; }
    bool CanThrowAt(const CellView& cell) const override;
    Promise<> FlyToTarget(Ref<CellView> target) override;
};

/// A machine that throws pink chips into free cells, and onto chips of other colours, which they replace.
class ChipPinkGeneratorView : public ChipBaseOpenCloseGeneratorView {
    COMPONENT(ChipPinkGeneratorView, ChipBaseOpenCloseGeneratorView)
protected:
    ChipType GeneratedChip() const override { return ChipType::PINK; }
    bool CanThrowAt(const CellView& cell) const override;
    Promise<> FlyToTarget(Ref<CellView> target) override;
};
