#pragma once

#include "engine/core/Promise.h"
#include "gameplay/board/CellView.h"

#include <functional>

/// Swaps the chips of two neighbouring cells. The cells hold their new chips at once, before the animation
/// ends. If a swap of the player makes no match and sets off no bomb, the chips go back, and the swap costs
/// no move.
class SwapController : public Counted {
public:
    static constexpr const char* SWAP_ACTION = "Swap";
    static constexpr const char* BACKGROUND_SWAP_ACTION = "Background swap";

    explicit SwapController(PlayfieldView* playfieldView)
        : _playfieldView(playfieldView) {}

    static bool CanSwap(const CellView* cellFrom, const CellView* cellTo);

    /// Runs a swap of the player. Resolved when it has made a match or set off a bomb, and rejected if it has
    /// no effect. If another swap is still running, the call does nothing and returns the promise of that
    /// one: ask `IsRunning` first.
    ///
    /// `onCollectStart` is called with true just before the first chip is hit, and `onCollectEnd` when all
    /// hits are over. If the swap has no effect, both are called with false. If the chips can't be swapped at
    /// all, neither is called.
    using Told = std::function<void(bool)>;
    Promise<> Run(CellView* cellFrom, CellView* cellTo, Told onCollectStart, Told onCollectEnd);
    bool IsRunning() const { return _currentRunning.IsPending(); }
    /// Swaps two chips without the player, as when a hamster climbs. The chips don't go back if there is no
    /// match, and the player can swap other chips at the same time.
    Promise<> SwapOnBackground(CellView* cellFrom, CellView* cellTo);
    /// Resolved when the swap that the player is making has ended, with or without a match. Resolved at once
    /// if there is none.
    Promise<> OnComplete() const;

private:
    Promise<> Play(Ref<CellView> cellFrom, Ref<CellView> cellTo, Told onCollectStart, Told onCollectEnd);
    Promise<> Swap(Ref<CellView> cell1, Ref<CellView> cell2);
    Promise<> EndCollecting(Promise<> complete, Ref<CellView> cellFrom, Ref<CellView> cellTo, Told onEnd);

    Ref<PlayfieldView> _playfieldView;
    Promise<> _currentRunning;
};
