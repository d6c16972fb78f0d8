#pragma once

#include "gameplay/board/CellsEfficiencyHelper.h"
#include "gameplay/board/Combination.h"

/// Says what a possible move is worth: how much the cells that it hits serve the goals, and which bombs it
/// uses or makes.
class CheckMoveEfficiencyHelper {
public:
    using Scores = CellsEfficiencyHelper::Scores;

    /// `cellsEffectivity` are the plain scores of the section that is played.
    static int GetCombinationEffectivity(const Combination& combination, const Scores& cellsEffectivity);
    /// The cells that the move would hit, each once.
    static std::vector<CellView*> GetAffectedCellsByCombination(const Combination& combination);
};
