#pragma once

#include "engine/core/Promise.h"
#include "gameplay/board/CellView.h"

#include <functional>

/// Exchanges the chips of two neighbouring cells: the core of a player's move. The board knows the new order
/// at once, before anything is seen to move. Without a match the chips go back, and the move is void.
class SwapController : public Counted {
public:
    static constexpr const char* SWAP_ACTION = "Swap";
    static constexpr const char* BACKGROUND_SWAP_ACTION = "Background swap";

    explicit SwapController(PlayfieldView* playfieldView)
        : _playfieldView(playfieldView) {}

    static bool CanSwap(const CellView* cellFrom, const CellView* cellTo);

    /// Resolved when the swap made something: the move counts. While one runs, a further one starts nothing
    /// and gets the same promise: ask IsRunning first whether the move is one's own.
    ///
    /// `onCollectStart` hears true just before the first chip is hit, `onCollectEnd` when all has ended; both
    /// hear false when nothing came of it.
    using Told = std::function<void(bool)>;
    Promise<> Run(CellView* cellFrom, CellView* cellTo, Told onCollectStart, Told onCollectEnd);
    bool IsRunning() const { return _currentRunning.IsPending(); }
    /// For chips that move by themselves: there is no way back, and a player's swap may run beside it.
    Promise<> SwapOnBackground(CellView* cellFrom, CellView* cellTo);
    /// Resolved when the player's swap that runs now has ended, one way or the other.
    Promise<> OnComplete() const;

private:
    Promise<> Play(Ref<CellView> cellFrom, Ref<CellView> cellTo, Told onCollectStart, Told onCollectEnd);
    Promise<> Swap(Ref<CellView> cell1, Ref<CellView> cell2);
    Promise<> EndCollecting(Promise<> complete, Ref<CellView> cellFrom, Ref<CellView> cellTo, Told onEnd);

    Ref<PlayfieldView> _playfieldView;
    Promise<> _currentRunning;
};
