#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"
#include "gameplay/board/CombinationCandidate.h"
#include "gameplay/board/RunningAction.h"

#include <functional>
#include <optional>

class ColorBoard;
class GridView;
class PlayfieldView;

/// Finds matches and swapped bombs on the board, hits their chips, and creates the bombs that big matches
/// make.
class CombinationFinder : public Counted {
public:
    using Found = std::vector<CombinationPtr>;

    explicit CombinationFinder(PlayfieldView* playfieldView);

    /// Raised when a swap of two chips makes a match or sets off a bomb. The arguments are the kind of one of
    /// these chips, and the match or blast.
    Event<ChipType, const CombinationPtr&> OnMove;
    Event<CellView*, CellView*> OnWrongMove;

    // --- Hitting the chips of matches ---

    struct Collecting {
        bool found = false;
        /// Resolved when the hits on the matched chips are over.
        Promise<> complete;
    };
    /// Searches the section for matches now, and hits their chips. `fromCell` and `toCell` are the cells that
    /// were just swapped, or null. `beforeCollect` is called with true just before the first hit, or with
    /// false if there is none.
    Collecting CheckForCollect(CellView* fromCell, CellView* toCell,
                               const std::function<void(bool)>& beforeCollect = nullptr,
                               bool needCheckBombCombinations = true);
    /// Searches the current section for matches two frames after the last such call, and hits their chips.
    /// Does nothing on a headless board.
    void CheckForCollectDelayed();
    /// Searches the current section for matches now, and hits their chips. False if there are no matches, or
    /// if ChainGuard allows no more of them.
    bool CheckForCollectForced();

    // --- Finding matches and moves ---

    /// Finds the effect of bombs in the two swapped cells, and then all matches in the section, the biggest
    /// shapes first.
    Found Find(CellView* fromCell, CellView* toCell, GridView* grid, bool needCheckBombCombinations) const;
    bool HasMatch(GridView* grid) const;
    /// The blast that a swap of these cells sets off, or null.
    static CombinationPtr GetBombCombination(CellView* fromCell, CellView* toCell);
    /// The moves that the player could make now, except swaps into a cell without a chip. A move may be
    /// listed several times.
    Found GetAllPossibleCombinations(GridView* grid) const;
    /// Chooses the move that a hint shows, if possible a match that makes a bomb. Defined in Hints.cpp.
    std::optional<CombinationCandidate> GetBestCandidate(GridView* grid) const;
    /// Finds a possible move: a tap on a bomb if there is one, or else a swap that makes a match.
    std::optional<CombinationCandidate> GetCandidate(GridView* grid) const;

private:
    /// The bomb in this cell, or null if there is none.
    static ChipBaseView* BombOf(const CellView* cell);
    void FindAfterSwap(ColorBoard& board, CellView* cell, CellView* other, Found& found) const;
    void FindMatches(ColorBoard board, CellView* fromCell, CellView* toCell, GridView* grid,
                     Found& found) const;
    void OnFrame();
    void CollectMatch(const CombinationPtr& match, const std::function<void()>& beforeHit,
                      std::vector<Promise<>>& endings);
    void CreateBombByCombination(const Combination& match);
    void TellMove(const CombinationPtr& match);

    Ref<PlayfieldView> _playfieldView;
    RunningAction _pendingCheck;
    std::int64_t _checkFrame = 0; ///< frame in which the pending search is due
    bool _moveTold = false;
    std::vector<const ChipBaseView*> _hitChips; ///< chips that the present search has hit
};
