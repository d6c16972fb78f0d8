#pragma once

#include "engine/core/Promise.h"
#include "gameplay/board/CellView.h"

#include <functional>

/// Swaps the chips of two neighbouring cells. If a swap of the player makes no match and sets off no bomb,
/// the chips go back.
class SwapController : public Counted {
public:
    static constexpr const char* SWAP_ACTION = "Swap";
    static constexpr const char* BACKGROUND_SWAP_ACTION = "Background swap";

    explicit SwapController(PlayfieldView* playfieldView)
        : _playfieldView(playfieldView) {}

    static bool CanSwap(const CellView* cellFrom, const CellView* cellTo);

    /// Runs a swap of the player. Resolved when it has made a match or set off a bomb, and rejected if it has
    /// no effect. Ask `IsRunning` first: during another swap, this call does nothing.
    ///
    /// `onCollectStart` is called with true just before the first chip is hit, and `onCollectEnd` when all
    /// hits are over. If the chips go back, both are called with false.
    using Told = std::function<void(bool)>;
    Promise<> Run(CellView* cellFrom, CellView* cellTo, Told onCollectStart, Told onCollectEnd);
    bool IsRunning() const { return _currentRunning.IsPending(); }
    /// Swaps two chips without the player, as when a hamster climbs. The chips don't go back if there is no
    /// match.
    Promise<> SwapOnBackground(CellView* cellFrom, CellView* cellTo);
    /// Resolved when the player's present swap has ended, or at once if there is none.
    Promise<> OnComplete() const;

private:
    Promise<> Play(Ref<CellView> cellFrom, Ref<CellView> cellTo, Told onCollectStart, Told onCollectEnd);
    Promise<> Swap(Ref<CellView> cell1, Ref<CellView> cell2);
    Promise<> EndCollecting(Promise<> complete, Ref<CellView> cellFrom, Ref<CellView> cellTo, Told onEnd);

    Ref<PlayfieldView> _playfieldView;
    Promise<> _currentRunning;
};
