/*
 * Keeps eight bottles as a list in which a missing one is `UNDEFINED`, and translates between that
 * list and two bits per colour. A taken bottle locks its colour for a while, and `CanGive` refuses
 * that colour until the lock is over. When the crate is collected, it sends a hit wave over the
 * whole grid. `_wavePassed` resolves on the wave's own timing, independently of the explosion
 * clip.
 */
#include "gameplay/chips/holders/ChipSodaView.h"

#include "config/SoundManager.h"
#include "gameplay/board/GridView.h"
#include "gameplay/board/HitWave.h"
#include "gameplay/board/RunningAction.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(ChipSodaView);

static const bool KNOWN = ChipsFactory::Know<ChipSodaView>({ChipType::SODA});

namespace {
// The order sets the layout of the saved state: `Init` and `GetStateColors` both walk this array,
// two bits per colour. A new order would change the meaning of saved states.
constexpr ChipColor flavours[] = {ChipColor::RED, ChipColor::GREEN, ChipColor::YELLOW, ChipColor::BLUE};
constexpr float FuseSeconds = 0.2f; ///< from the loss of a colour's last bottle to the sound of a fuse
constexpr float WaveStartSeconds = 0.5f, WaveSecondsPerCell = 0.1f;
} // namespace

void ChipSodaView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) {
    ChipHolderView::Init(playfieldView, grid, type, state, param);
    std::vector<ChipColor> bottles;
    // Without a recorded state all bits are set, which fills the crate.
    int left = RecordedState(state) ? state : ~0;
    for (const ChipColor color : flavours)
        for (int slot = 0; slot < 2; ++slot, left >>= 1)
            bottles.push_back(left & 1 ? color : ChipColor::UNDEFINED);
    Hold(std::move(bottles));
}

int ChipSodaView::GetStateColors() const {
    int state = 0, bit = 0;
    for (const ChipColor color : flavours) {
        // Turns a count into that many low bits: 2 gives 3, 1 gives 1, 0 gives 0. One red, two
        // green, no yellow and two blue bottles give 1 + 12 + 0 + 192 = 205.
        state |= ((1 << CountOf(color)) - 1) << bit;
        bit += 2;
    }
    return state;
}

bool ChipSodaView::CanGive(ChipColor color) const {
    return !_colorLocks[static_cast<std::size_t>(color)].IsPending();
}

void ChipSodaView::OnItemTaken(ChipColor color) {
    _colorLocks[static_cast<std::size_t>(color)] = PauseAfterHit(ItemSeconds(color));
    PlayKindSound(1);
    PlayClip("shake");
    if (CountOf(color) == 0) PlayCollectSound();
}

void ChipSodaView::PlayCollectSound() {
    After(FuseSeconds * GamePlayConst::TIME_SCALE(), [] {
        if (SoundManager* sound = Sound()) sound->PlaySoundSodaDynamitLightsUp();
    });
}

Promise<> ChipSodaView::CollectAnimation(const CombinationPtr&) {
    // Lives until the coroutine ends, so the playfield counts the boom as running across both
    // waits.
    const RunningAction action(Playfield(), {"ChipSodaView.Boom{0}", Id()});
    co_await PlayClip("shake");
    HitWave wave{Combination::Of(CombinationType::SODA_BOOM), WaveStartSeconds, WaveSecondsPerCell, 0.5f};
    const float last = wave.Run(*Grid(), Position(), {0, 0}, {Grid()->Width() - 1, Grid()->Height() - 1});
    // `GetFreeCellPromiseOnCollect` hands out this promise, so whoever waits for the cells waits
    // until the wave has had its time.
    After(last, [this] { _wavePassed.Resolve(); });
    co_await PlayClip("st_expl");
    PlayKindSound(0);
    ChipHolderView::CollectAnimation(nullptr);
    Look().ShakeBoard();
}
