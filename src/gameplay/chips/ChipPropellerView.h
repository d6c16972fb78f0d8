#pragma once

#include "gameplay/chips/ChipBombAbstractView.h"

/// A bomb that hits its own cell and the four beside it. It also flies to the cell where a hit is most
/// useful, and hits that one.
class ChipPropellerView : public ChipBombAbstractView {
    COMPONENT(ChipPropellerView, ChipBombAbstractView)
public:
    /// The hit that sets off a bomb which a propeller has carried to its target. Honey there doesn't stop
    /// this hit.
    static const CombinationPtr& BOMB_RESULT_COMBINATION();

    /// False if the propeller doesn't hit the four cells beside it when it takes off. A light ball makes such
    /// propellers.
    bool NeedRemoveChipsWhenStartFlight = true;

    Promise<> Collect(const CombinationPtr& combination) override;

protected:
    // The propeller destroys itself after its last clip.
    bool NeedToDestroyOnCollect() const override { return false; }
    Promise<> CollectAnimation(const CombinationPtr& combination) override;

    /// The best cells to fly to. Empty if a hit is useful nowhere.
    virtual std::vector<CellView*> GetBestTargetCells() const;
    virtual Promise<> FlightEnd(CellView* cell);
    virtual Promise<> EndWithoutTarget() { return Promise<>::Resolved(); }

private:
    CellView* GetTarget() const;
    Promise<> TakeOff();
    Promise<> FlyToBestTarget();
};

/// A propeller that carries another bomb to the cell where that bomb is most useful, and drops it there.
/// Created when the player swaps a propeller with a TNT or line bomb.
class ChipPropellerCarrierView : public ChipPropellerView {
    COMPONENT(ChipPropellerCarrierView, ChipPropellerView)
public:
    int Level() const override { return 1; }

protected:
    virtual ChipType Payload() const = 0;
    Promise<> FlightEnd(CellView* cell) override;
    /// Drops the bomb at the propeller's present position, because there is no cell to fly to.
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
