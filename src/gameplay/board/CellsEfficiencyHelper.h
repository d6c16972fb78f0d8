#pragma once

#include "core/ChipTypeUtils.h"
#include "engine/core/Geometry.h"

#include <vector>

class CellView;
class ChipBaseView;
class GameGoal;
class GridView;

/// Gives each cell of a section a score for how useful a hit would be now. A hit is useful if it helps an
/// open goal, lets a pet or a bear fall that must get down, or takes a chip that blinds need. Propellers and
/// rockets choose their targets by these scores, and the bot its moves. Each call computes them anew.
class CellsEfficiencyHelper {
public:
    /// A score for each cell, in the order of `GridView::Cells`.
    using Scores = std::vector<int>;

    explicit CellsEfficiencyHelper(const GridView& gridView)
        : _gridView(gridView) {}

    Scores GetCellsEffectivity() const;
    /// Scores the cells for propellers: chips that help a goal count by the weight of their kind in the
    /// configuration.
    Scores GetCellsEffectivityPropeller() const;
    /// Scores the cells for the bubbles of a mixer. Colour chips score 0, and the goals don't matter.
    Scores GetMixerCellsEffectivity() const;

    /// Marks a cell as the target of a flight. Until `OnPropellerEndFly`, the cell scores 0, except for
    /// mixers. Use a FlightTarget, which calls both functions.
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
