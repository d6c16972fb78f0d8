// Shuffles the colour chips of a section, when no move is possible or when the player uses the shaker.

#include "gameplay/board/ChipsContainerView.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/core/Log.h"
#include "engine/time/ObjectTweens.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipCommonView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

namespace {
constexpr int MaxShuffles = 100;
constexpr float ShuffleSeconds = 1;
constexpr int ShuffleOrder = 200;
} // namespace

// Gives a promise that is already resolved if the finder knows a possible move in this section.
// Otherwise the result is that of `Shuffle`, which is rejected if no order of the chips helps.
Promise<> ChipsContainerView::CheckForCombinationCandidate() {
    if (_playfieldView->CombinationFinder()->GetCandidate(_gridView)) return Promise<>::Resolved();
    return Shuffle();
}

// A call during a pending shuffle gets the promise of that shuffle, and the chips aren't laid out
// a second time.
Promise<> ChipsContainerView::Shuffle() {
    if (_shuffle.IsPending()) return _shuffle;
    LogMessage("Shuffle");
    // The two lists run in parallel: `chips[i]` was found in `cells[i]`. Chips under a top chip,
    // locked chips and destroyed ones take no part and keep their cells.
    std::vector<CellView*> cells;
    std::vector<Ref<ChipBaseView>> chips;
    for (const auto& cell : _gridView->Cells())
        if (auto* chip = As<ChipCommonView>(cell->Chip());
            chip && !chip->IsDestroyed() && !chip->LockedForMoving && !cell->ChipTop()) {
            cells.push_back(cell);
            chips.emplace_back(chip);
        }
    _playfieldView->Stats()->OnShuffle();

    // Changes only which chip belongs to which cell. On the screen the chips stay where they are
    // until `EndShuffle` moves them, so many orders can be tried unseen.
    const auto lay = [&cells](const std::vector<Ref<ChipBaseView>>& order) {
        for (std::size_t i = 0; i < cells.size(); ++i) {
            order[i]->SetPositionWithoutChangeTransform(cells[i]->Position());
            cells[i]->SetChipWithoutRefill(order[i]);
        }
    };
    const auto& finder = *_playfieldView->CombinationFinder();
    const auto former = chips;
    const bool matchHelps = _playfieldView->Chains.AllowsShuffleForMatch();
    const auto hasMove = [&] { return finder.GetCandidate(_gridView).has_value(); };
    bool helps = false;
    // At most 200 orders are tried. Attempts 0 to 99 need an order with a move and no ready match.
    // From attempt 100 on, a ready match will do as well, but only if `matchHelps` is true.
    for (int i = 0; i < 2 * MaxShuffles && !helps; ++i) {
        Utils::Shuffle(chips);
        lay(chips);
        // After MaxShuffles attempts, an order with a ready match may be accepted, too. The new chips that
        // come in after this match may bring a move.
        helps = finder.HasMatch(_gridView) ? matchHelps && i >= MaxShuffles : hasMove();
    }
    // `former` still pairs each chip with its first cell, so this undoes all attempts. The
    // `hasMove` below then judges the old order, and a board that had a move before the shuffle
    // doesn't count as failed.
    if (!helps) lay(former);
    return _shuffle = EndShuffle(std::move(chips), helps || hasMove());
}

Promise<> ChipsContainerView::EndShuffle(std::vector<Ref<ChipBaseView>> chips, bool helps) {
    // Both objects live until the coroutine ends, also when it ends by the exception below.
    const RunningAction action(_playfieldView, ShuffleTag);
    const LockHold lock = Locker::Hold(ShuffleTag);
    if (!helps) {
        LogMessage("Shuffle failed. No combinations");
        throw Rejection();
    }
    // No tween runs here to bring the chips to their cells, so `SetPosition` repeats the position
    // that `lay` has already given them.
    if (GamePlayConst::IsHeadless()) {
        for (const auto& chip : chips) chip->SetPosition(chip->Position());
    } else {
        if (Game::Sound) Game::Sound->PlaySoundShuffle();
        std::vector<Promise<>> flights;
        for (const auto& chip : chips) {
            chip->LockedForMoving = true; // or a hamster could swap places with the chip now
            chip->Look().SetOrder(ShuffleOrder);
            flights.push_back(
                LocalMoveTween(chip->Owner(), Vector2(chip->Position()), ShuffleSeconds).Ending());
        }
        co_await AllSettled(flights);
        // A chip can be destroyed during the flight, so each one is tested again before its lock
        // and its drawing order are put back.
        for (const auto& chip : chips) {
            if (!chip || chip->IsDestroyed()) continue;
            chip->LockedForMoving = false;
            chip->Look().SetOrder(chip->SortDefault());
        }
    }
    // An accepted order may hold a ready match, which has to be collected now that the chips have
    // arrived.
    _playfieldView->CombinationFinder()->CheckForCollectDelayed();
}
