#pragma once

#include "engine/core/Promise.h"
#include "gameplay/board/CellView.h"

class ChipBombAbstractView;

/// What two swapped bombs do together: stronger than either alone, around the cell into which the player
/// moved one. A handler is made for one pair and runs once.
class BombCombinationHandlerAbstract : public Counted {
public:
    BombCombinationHandlerAbstract(GridView* grid, CombinationPtr combination)
        : _grid(grid)
        , _combination(std::move(combination)) {}

    /// Null for a combination that is no pair.
    static Keep<BombCombinationHandlerAbstract> For(GridView* grid, const CombinationPtr& combination);
    /// Resolved when the effect is over.
    virtual Promise<> Run() = 0;

protected:
    /// The bomb that the player moved, and the other one, which is still drawn on top of it.
    ChipBombAbstractView* ChipTo() const;
    ChipBombAbstractView* ChipFrom() const;
    /// A new bomb at this place, without a cell of its own. Null outside the section.
    ChipBombAbstractView* Create(ChipType type, Vector2Int position) const;
    void ShowMeeting() const;

    Ref<GridView> _grid;
    CombinationPtr _combination;
};

/// Row, column and both diagonals.
class BombCombinationLineAndLineHandler : public BombCombinationHandlerAbstract {
public:
    using BombCombinationHandlerAbstract::BombCombinationHandlerAbstract;
    Promise<> Run() override;
};

/// Three rows and three columns.
class BombCombinationLineAndTntHandler : public BombCombinationHandlerAbstract {
public:
    using BombCombinationHandlerAbstract::BombCombinationHandlerAbstract;
    Promise<> Run() override;
};

/// One big blast.
class BombCombinationTntAndTntHandler : public BombCombinationHandlerAbstract {
public:
    using BombCombinationHandlerAbstract::BombCombinationHandlerAbstract;
    Promise<> Run() override;
};

/// The chips of a colour become bombs like the ball's partner.
class BombCombinationLightAndBomb : public BombCombinationHandlerAbstract {
public:
    using BombCombinationHandlerAbstract::BombCombinationHandlerAbstract;
    Promise<> Run() override;
};

/// Every cell of the section.
class BombCombinationLightAndLightHandler : public BombCombinationHandlerAbstract {
public:
    using BombCombinationHandlerAbstract::BombCombinationHandlerAbstract;
    Promise<> Run() override;
};

/// A propeller carries the other bomb to where it does most.
class BombCombinationPropellerAndBombHandler : public BombCombinationHandlerAbstract {
public:
    using BombCombinationHandlerAbstract::BombCombinationHandlerAbstract;
    Promise<> Run() override;
};

/// Three propellers at once.
class BombCombinationPropellerAndPropellerHandler : public BombCombinationHandlerAbstract {
public:
    using BombCombinationHandlerAbstract::BombCombinationHandlerAbstract;
    Promise<> Run() override;
};
