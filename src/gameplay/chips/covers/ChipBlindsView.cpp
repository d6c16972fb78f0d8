/*
 * Counts blinds down as chips of their colour are collected. FedBy picks the blinds for a chip,
 * and OnColorChipCollected starts FlyChip, which lands a copy of the chip, lowers the count and
 * calls Collect. Collect leaves the blinds in place until the count is 0, so an early call does no
 * harm.
 */
#include "gameplay/chips/covers/ChipBlindsView.h"

#include "config/SoundManager.h"
#include "engine/core/Random.h"
#include "gameplay/board/BoardFlight.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(ChipBlindsView);

static const bool KNOWN =
    ChipsFactory::Know<ChipBlindsView>({ChipType::BLINDS_BLUE, ChipType::BLINDS_GREEN, ChipType::BLINDS_RED,
                                        ChipType::BLINDS_YELLOW, ChipType::BLINDS_PINK});

namespace {
constexpr float FadeSeconds = 0.3f; ///< how long the blinds fade out after they have rolled up
} // namespace

ChipBlindsView* ChipBlindsView::FedBy(const ChipBaseView& chip) {
    ChipBaseView* highest = nullptr;
    // The factory's list still holds blinds whose last animation plays, so locked ones are passed
    // over. Between blinds at the same height, the one added first wins.
    for (ChipBaseView* blinds : chip.Playfield()->Factory()->GetAllChipsByType(
             chip.Grid()->GridIndex(), ChipTypeUtils::BlindsOf(chip.MatchColor())))
        if (!blinds->LockedForDestroying && (!highest || blinds->Y() > highest->Y())) highest = blinds;
    return As<ChipBlindsView>(highest);
}

void ChipBlindsView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) {
    ChipBaseView::Init(playfieldView, grid, type, state, param);
    _size = BoundedSize(PackedState::Size(state));
    // A state of 0x050302 unpacks to width 2, height 3 and count 5.
    _count = PackedState::Byte(state, 2);
    Look().Resize(_size);
    Look().ShowCount(_count, 1);
}

Promise<> ChipBlindsView::Collect(const CombinationPtr&) {
    return _count > 0 ? Promise<>::Resolved() : ChipBaseView::Collect(nullptr);
}

Promise<> ChipBlindsView::FlyChip(Vector2Int from, ChipType color) {
    const RunningAction action(Playfield(), "ChipBlindsView.FlyChip");
    if (!GamePlayConst::IsHeadless()) {
        Missile copy(*this, "Chip", Vector2(from), color);
        co_await copy.FlyTo(Vector2(Position()) + Look().LandingPoint(),
                            {{-2, 4}, Random::Real(1, 1.5f), Easing::Linear});
        if (SoundManager* sound = Sound()) sound->PlaySoundBlindsOnChipCollect();
    }
    // Several copies can be in the air at once, so the blinds may have started to go before this
    // one lands.
    if (LockedForDestroying) co_return;
    _count = std::max(_count - 1, 0);
    Look().ShowCount(_count, 1);
    Look().Hit();
    Collect(nullptr);
}

Promise<> ChipBlindsView::CollectAnimation(const CombinationPtr& combination) {
    ChipBaseView::CollectAnimation(combination);
    // Waits 0.5 + 0.3 = 0.8 seconds, so that the fade is over too.
    return Wait(TimeToFreeCell() + FadeSeconds);
}
