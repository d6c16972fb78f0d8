#pragma once

#include "core/Service.h"
#include "engine/core/OrderedMap.h"
#include "gameplay/board/CellsEfficiencyHelper.h"
#include "gameplay/board/CombinationCandidate.h"
#include "net/records/MoveReports.h"

class Item;
class PlayfieldView;

/// Scores possible moves, and keeps reports of the moves that were made.
class CheckMoveEfficiencyHelper : public Counted {
public:
    using Scores = CellsEfficiencyHelper::Scores;

    explicit CheckMoveEfficiencyHelper(PlayfieldView* playfieldView);

    /// The score of a move. It rises with the hit cells that help a goal, and with bombs that the move uses
    /// or makes. `cellsEffectivity` comes from `CellsEfficiencyHelper::GetCellsEffectivity`.
    static int GetCombinationEffectivity(const Combination& combination, const Scores& cellsEffectivity);
    static bool ServesGoal(const Combination& combination, const Scores& cellsEffectivity);
    /// The cells that a move would hit, each of them once. Not all effects of bombs are foreseen, such as the
    /// target of a propeller.
    static std::vector<CellView*> GetAffectedCellsByCombination(const Combination& combination);

    // --- Reports, numbered from 1 on ---

    OrderedMap<int, MoveReportDataNeural> MovesReportNeural;
    OrderedMap<int, MoveReportData> MovesReport;

    /// Copies the state of all cells for the next report, just before a move or a booster changes them.
    void RecalculateCurrentField();
    /// Adds the report of a swap, a tap on a bomb or a booster to `MovesReportNeural`.
    void SaveMoveNeural(const Combination& combination);
    void SaveMoveNeural(const Item& boost, const std::vector<CellView*>& boostCells);
    void SaveWrongMoveNeural(const CellView* fromCell, const CellView* toCell);
    void SaveClosedBoostClick(int boostId) { _savedClosedBoostsClicks.push_back(boostId); }
    void SaveLastHelp(const CombinationCandidate& candidate) { _lastHelpCombination.emplace(candidate); }

    /// Scores the moves that are possible now. `SaveMove` then reports these scores, together with that of
    /// the player's own move.
    void RecalculateCurrentCombinations();
    void SaveMove(const CombinationPtr& combination);

private:
    void SaveReport(PlayerMoveNeural move, int boostUsed);
    bool IsHinted(const Combination& combination) const;

    Ref<PlayfieldView> _playfieldView;
    std::vector<MoveReportDataNeural::Row> _currentField;
    std::vector<std::pair<CombinationPtr, int>> _currentCombinations;
    std::vector<PlayerMoveNeural> _savedWrongMoves;
    std::vector<int> _savedClosedBoostsClicks;
    std::optional<CombinationCandidate> _lastHelpCombination;
    int _moves = 1;
};
