#pragma once

#include "core/ChipTypeUtils.h"
#include "engine/core/Geometry.h"

#include <vector>

class CellView;
class ChipBaseView;
class GameGoal;
class GridView;

/// Says how useful it would be to hit each cell of a section now: whether that serves an open goal, lets
/// something fall that must get down, or fills blinds. Flying bombs choose their targets by it, and the bot
/// its moves. Every call looks at the board anew.
class CellsEfficiencyHelper {
public:
    /// One for each cell, in the section's order.
    using Scores = std::vector<int>;

    explicit CellsEfficiencyHelper(const GridView& gridView)
        : _gridView(gridView) {}

    Scores GetCellsEffectivity() const;
    /// By the weights that propellers give to kinds of chips.
    Scores GetCellsEffectivityPropeller() const;
    /// For the bubbles of mixers, which want everything but plain colours.
    Scores GetMixerCellsEffectivity() const;

    /// A cell that something flies to is worth nothing to others. Use FlightTarget, which ends by itself.
    void OnPropellerStartFly(Vector2Int target) { _currentPropellerTargets.push_back(target); }
    void OnPropellerEndFly(Vector2Int target);
    bool IsPropellerFlyTo(const CellView& target) const;

private:
    template <class F>
    Scores Score(F&& scoreForGoal) const;
    int PointsForGoal(const CellView& cell, const GameGoal& goal) const;
    int WeightForGoal(const CellView& cell, const GameGoal& goal) const;

    std::vector<const ChipBaseView*> AllMoveDownChips() const;
    bool IsChipAffectedForMoveDown(const std::vector<const ChipBaseView*>& allMoveDown,
                                   const CellView& cell) const;
    bool IsChipAffectedForBlinds(const CellView& cell) const;
    int GetBearFirstRow(const ChipBaseView& bear) const;

    const GridView& _gridView;
    std::vector<Vector2Int> _currentPropellerTargets;
};
