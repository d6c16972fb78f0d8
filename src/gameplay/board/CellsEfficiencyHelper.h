#pragma once

#include "core/ChipTypeUtils.h"
#include "engine/core/Geometry.h"

#include <vector>

class CellView;
class ChipBaseView;
class GameGoal;
class GridView;

/// Gives each cell of a section a score for how useful a hit would be now, mostly for the level's goals.
/// Propellers choose their targets by these scores, and the bot its moves.
class CellsEfficiencyHelper {
public:
    /// A score for each cell, in the order of `GridView::Cells`.
    using Scores = std::vector<int>;

    explicit CellsEfficiencyHelper(const GridView& gridView)
        : _gridView(gridView) {}

    Scores GetCellsEffectivity() const;
    /// Scores the cells for propellers, mostly by the `GetPropellerWeight` of chips that help a goal.
    Scores GetCellsEffectivityPropeller() const;
    /// Scores the cells for the bubbles of a mixer. Colour chips score 0.
    Scores GetMixerCellsEffectivity() const;

    /// Marks a cell as the target of a flight until `OnPropellerEndFly`. Use a FlightTarget, which calls both
    /// functions.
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
