#pragma once

#include "core/Service.h"
#include "engine/core/OrderedMap.h"
#include "gameplay/board/CellsEfficiencyHelper.h"
#include "gameplay/board/CombinationCandidate.h"
#include "net/records/MoveReports.h"

class Item;
class PlayfieldView;

/// Says what a possible move is worth, and keeps a report of every move that was made: the board as it rested
/// before it, and what the player had seen and tried since the one before.
class CheckMoveEfficiencyHelper : public Counted {
public:
    using Scores = CellsEfficiencyHelper::Scores;

    explicit CheckMoveEfficiencyHelper(PlayfieldView* playfieldView);

    /// How much the cells that the move hits serve the goals, and which bombs it uses or makes.
    /// `cellsEffectivity` are the plain scores of the section that is played.
    static int GetCombinationEffectivity(const Combination& combination, const Scores& cellsEffectivity);
    static bool ServesGoal(const Combination& combination, const Scores& cellsEffectivity);
    /// The cells that the move would hit, each once.
    static std::vector<CellView*> GetAffectedCellsByCombination(const Combination& combination);

    // --- Reports, by the number of the move ---

    OrderedMap<int, MoveReportDataNeural> MovesReportNeural;
    OrderedMap<int, MoveReportData> MovesReport;

    /// Looks at the board, which rests.
    void RecalculateCurrentField();
    /// A swap, or a tap on a bomb.
    void SaveMoveNeural(const Combination& combination);
    void SaveMoveNeural(const Item& boost, const std::vector<CellView*>& boostCells);
    void SaveWrongMoveNeural(const CellView* fromCell, const CellView* toCell);
    void SaveClosedBoostClick(int boostId) { _savedClosedBoostsClicks.push_back(boostId); }
    void SaveLastHelp(const CombinationCandidate& candidate) { _lastHelpCombination.emplace(candidate); }

    /// Scores every move that is possible now; SaveMove then tells the player's among them.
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
