#pragma once

#include "gameplay/chips/ChipBombAbstractView.h"

/// Hits the cells around it, then flies to the cell where a hit serves the level's goals most, and hits that
/// one. When its target is taken on the way it looks for another.
class ChipPropellerView : public ChipBombAbstractView {
    COMPONENT(ChipPropellerView, ChipBombAbstractView)
public:
    /// Sets off what a carrier drops; honey doesn't turn it aside.
    static const CombinationPtr& BOMB_RESULT_COMBINATION();

    /// When false, it leaves its neighbours alone when it takes off.
    bool NeedRemoveChipsWhenStartFlight = true;

    Promise<> Collect(const CombinationPtr& combination) override;

protected:
    bool NeedToDestroyOnCollect() const override { return false; } // the object still has to fly
    Promise<> CollectAnimation(const CombinationPtr& combination) override;

    /// Equally good ones; none when no cell is of use.
    virtual std::vector<CellView*> GetBestTargetCells() const;
    virtual Promise<> FlightEnd(CellView* cell);
    virtual Promise<> EndWithoutTarget() { return Promise<>::Resolved(); }

private:
    CellView* GetTarget() const;
    Promise<> TakeOff();
    Promise<> FlyToBestTarget();
};

/// A propeller that brings another bomb along and drops it where that bomb does most.
class ChipPropellerCarrierView : public ChipPropellerView {
    COMPONENT(ChipPropellerCarrierView, ChipPropellerView)
public:
    int Level() const override { return 1; }

protected:
    virtual ChipType Payload() const = 0;
    Promise<> FlightEnd(CellView* cell) override;
    /// Its load goes off where it is.
    Promise<> EndWithoutTarget() override;
};

class ChipPropellerWithTNTView : public ChipPropellerCarrierView {
    COMPONENT(ChipPropellerWithTNTView, ChipPropellerCarrierView)
protected:
    ChipType Payload() const override { return ChipType::TNT; }
    std::vector<CellView*> GetBestTargetCells() const override;
};

class ChipPropellerWithHorizontalBombView : public ChipPropellerCarrierView {
    COMPONENT(ChipPropellerWithHorizontalBombView, ChipPropellerCarrierView)
protected:
    ChipType Payload() const override { return ChipType::HORIZONTAL_BOMB; }
    std::vector<CellView*> GetBestTargetCells() const override;
};

class ChipPropellerWithVerticalBombView : public ChipPropellerCarrierView {
    COMPONENT(ChipPropellerWithVerticalBombView, ChipPropellerCarrierView)
protected:
    ChipType Payload() const override { return ChipType::VERTICAL_BOMB; }
    std::vector<CellView*> GetBestTargetCells() const override;
};
