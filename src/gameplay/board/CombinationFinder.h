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

/// Turns what lies on the board into actions: finds matches and pairs of bombs, collects them, and makes the
/// bombs that big shapes earn. Falling chips and effects ask for new checks; any number of requests makes one
/// check, two frames after the last.
class CombinationFinder : public Counted {
public:
    using Found = std::vector<CombinationPtr>;

    explicit CombinationFinder(PlayfieldView* playfieldView);

    /// Told once for each move of the player that takes something: the kind of the moved chip, and what it
    /// made.
    Event<ChipType, const CombinationPtr&> OnMove;
    Event<CellView*, CellView*> OnWrongMove;

    // --- Collecting ---

    struct Collecting {
        bool found = false;
        /// Resolved when everything that was set off has ended.
        Promise<> complete;
    };
    /// Finds and collects now. `beforeCollect` hears true just before the first chip is hit, or false when
    /// nothing is.
    Collecting CheckForCollect(CellView* fromCell, CellView* toCell,
                               const std::function<void(bool)>& beforeCollect = nullptr,
                               bool needCheckBombCombinations = true);
    /// The current section, soon. Headless boards are checked by whoever plays them.
    void CheckForCollectDelayed();
    /// The current section, now, on a headless board. False when nothing lay ready.
    bool CheckForCollectForced();

    // --- Looking ---

    /// Everything that lies ready or that the swap of two bombs makes; the biggest first.
    Found Find(CellView* fromCell, CellView* toCell, GridView* grid, bool needCheckBombCombinations) const;
    bool HasMatch(GridView* grid) const;
    /// What two cells make when at least one holds a bomb; null without.
    static CombinationPtr GetBombCombination(CellView* fromCell, CellView* toCell);
    /// Every move that the player could make; a bomb that can be set off in several ways is there each time.
    Found GetAllPossibleCombinations(GridView* grid) const;
    /// The move to hint at: big shapes before pairs of bombs, those before a line of three, and a single bomb
    /// only when there is nothing else. It stands in Hints.cpp.
    std::optional<CombinationCandidate> GetBestCandidate(GridView* grid) const;
    /// Any possible move, the first in the section's order.
    std::optional<CombinationCandidate> GetCandidate(GridView* grid) const;

private:
    /// Null when none lies there.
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
    std::int64_t _checkFrame = 0; ///< when the pending check is due
    bool _moveTold = false;
    std::vector<const ChipBaseView*> _hitChips; ///< by the check that runs now
};
