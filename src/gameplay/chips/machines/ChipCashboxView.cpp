/*
 * Tracks two sums for a cashbox: `_realCount`, as the level gives it, and `_count`, which the last
 * hit pays. `Init` scales the first into the second by a factor for the player's purchases, and
 * each taken cashbox in the same grid raises the second. Saving uses only `_realCount`, so neither
 * the factor nor the growth gets into the saved parameter.
 */
#include "gameplay/chips/machines/ChipCashboxView.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

#include <cmath>

COMPONENT_FIELDS(ChipCashboxView);

static const bool KNOWN = ChipsFactory::Know<ChipCashboxView>({ChipType::CASHBOX});

namespace {
/// Multiplies and rounds. Halves are rounded to the even number.
int Times(int count, float factor) {
    return static_cast<int>(std::lrint(static_cast<float>(count) * factor));
}
} // namespace

void ChipCashboxView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                           int param) {
    ChipWithStateView::Init(playfieldView, grid, type, state, param);
    // Kept as the divisor for the share of hits left that `ShowCount` passes on, so it must be set
    // before the first call.
    _startState = CurrentState();
    _size = BoundedSize(PackedState::Size(param));
    _realCount = PackedState::Count(param);
    _count = std::max(
        Times(_realCount, Game::Settings ? Game::Settings->GetCashboxCountKoefForPayCount(PayCount()) : 1),
        1);
    playfieldView->Factory()->OnChipCountChange.Add(this, &ChipCashboxView::OnChipCountChange);
    Look().Resize(_size);
    ShowCount();
}

/// Pays the coins for a hit, but not on a headless board.
void ChipCashboxView::AfterHit() {
    if (GamePlayConst::IsHeadless()) return;
    const int forHit = Game::Settings ? Game::Settings->CASHBOX_COLLECT_NEAR_MONEY : 0;
    Playfield()->Stats()->AddMoney(CurrentState() > 0 ? forHit : _count);
    ShowCount();
}

void ChipCashboxView::OnChipCountChange(int gridIndex, ChipType type, int) {
    // Changes before the level has started are ignored, so setting up the board doesn't raise the
    // sum.
    if (type != ChipType::CASHBOX || IsDestroyed() || !Playfield()->Started() ||
        gridIndex != Grid()->GridIndex())
        return;
    // Grows by at least one coin, even where rounding would swallow the factor: 2 coins times 1.2
    // round to 2, but become 3.
    _count = std::max(Times(_count, Game::Settings ? Game::Settings->CASHBOX_COLLECT_MULT : 1), _count + 1);
    ShowStep("x2");
    ShowCount();
}

void ChipCashboxView::ForgetPayments() {
    _count = _realCount;
    ShowCount();
}

void ChipCashboxView::ShowCount() {
    Look().ShowCount(_count, static_cast<float>(CurrentState()) / static_cast<float>(_startState));
}
