#pragma once

#include "engine/core/Promise.h"
#include "gameplay/board/CellView.h"

class ChipBombAbstractView;

/// The common effect of two swapped bombs. A handler is created for one pair of bombs, and runs once.
class BombCombinationHandlerAbstract : public Counted {
public:
    BombCombinationHandlerAbstract(GridView* grid, CombinationPtr combination)
        : _grid(grid)
        , _combination(std::move(combination)) {}

    /// Creates the handler for a pair of bombs. Null if the combination isn't such a pair.
    static Keep<BombCombinationHandlerAbstract> For(GridView* grid, const CombinationPtr& combination);
    /// Sets off both bombs together.
    virtual Promise<> Run() = 0;

protected:
    /// The bomb that the player moved, and the other one.
    ChipBombAbstractView* ChipTo() const;
    ChipBombAbstractView* ChipFrom() const;
    /// Creates a bomb at this position, but doesn't put it into the cell there. Null if the position is
    /// outside the section.
    ChipBombAbstractView* Create(ChipType type, Vector2Int position) const;
    void ShowMeeting() const;

    Ref<GridView> _grid;
    CombinationPtr _combination;
};

/// Two line bombs: they clear a row, a column and both diagonals.
class BombCombinationLineAndLineHandler : public BombCombinationHandlerAbstract {
public:
    using BombCombinationHandlerAbstract::BombCombinationHandlerAbstract;
    Promise<> Run() override;
};

/// A line bomb and a TNT bomb: they clear three rows and three columns.
class BombCombinationLineAndTntHandler : public BombCombinationHandlerAbstract {
public:
    using BombCombinationHandlerAbstract::BombCombinationHandlerAbstract;
    Promise<> Run() override;
};

/// Two TNT bombs: they make one big blast.
class BombCombinationTntAndTntHandler : public BombCombinationHandlerAbstract {
public:
    using BombCombinationHandlerAbstract::BombCombinationHandlerAbstract;
    Promise<> Run() override;
};

/// A light ball and a bomb of another kind: the chips of one colour become bombs of that kind, and go off.
class BombCombinationLightAndBomb : public BombCombinationHandlerAbstract {
public:
    using BombCombinationHandlerAbstract::BombCombinationHandlerAbstract;
    Promise<> Run() override;
};

/// Two light balls: they hit every cell of the section.
class BombCombinationLightAndLightHandler : public BombCombinationHandlerAbstract {
public:
    using BombCombinationHandlerAbstract::BombCombinationHandlerAbstract;
    Promise<> Run() override;
};

/// A propeller and a TNT or line bomb: the propeller carries the other bomb to the cell where that bomb is
/// most useful.
class BombCombinationPropellerAndBombHandler : public BombCombinationHandlerAbstract {
public:
    using BombCombinationHandlerAbstract::BombCombinationHandlerAbstract;
    Promise<> Run() override;
};

/// Two propellers: they become three, which take off together.
class BombCombinationPropellerAndPropellerHandler : public BombCombinationHandlerAbstract {
public:
    using BombCombinationHandlerAbstract::BombCombinationHandlerAbstract;
    Promise<> Run() override;
};
