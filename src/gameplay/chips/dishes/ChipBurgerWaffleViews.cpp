/*
 * Drives dishes whose lids change with the player's moves. The burger counts the switches due and
 * makes them once the board is at rest, or earlier if the event before a collect comes first. The
 * waffle opens on a hit and closes at the end of an action, but skips the first such event after
 * it has opened.
 */
#include "gameplay/chips/dishes/ChipBurgerWaffleViews.h"

#include "config/SoundManager.h"
#include "engine/time/Streams.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(ChipLiddedView);
COMPONENT_FIELDS(ChipBurgerView);
COMPONENT_FIELDS(ChipWaffleView);

static const bool KNOWN[] = {
    ChipsFactory::Know<ChipBurgerView>({ChipType::BURGER}),
    ChipsFactory::Know<ChipWaffleView>({ChipType::WAFFLE}),
};

void ChipLiddedView::Open() {
    SetState(1);
    ShowStep("st_0-1");
}

void ChipLiddedView::Close() {
    SetState(0);
    ShowStep("st_1-0");
}

// --- Burger ---

void ChipBurgerView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) {
    ChipLiddedView::Init(playfieldView, grid, type, state, param);
    grid->OnPlayerActionBeforeCollectEvent.Add(this, &ChipBurgerView::SwitchLock);
    grid->OnPlayerActionEndEvent.Add(this, &ChipBurgerView::SwitchAfterRest);
}

Promise<> ChipBurgerView::SwitchAfterRest() {
    ++_switchesDue;
    co_await Streams::NextFrame(); // on a headless board, the bot lets the chips fall meanwhile
    // The burger may have gone during that frame, and the next line needs its playfield.
    if (!Exists()) co_return;
    co_await Playfield()->OnAllActionsComplete();
    SwitchLock();
}

void ChipBurgerView::SwitchLock() {
    // Clearing the counter lets only the first of the two callers switch; the other finds 0. An
    // even number cancels out: with 2 due the lid stays as it is, with 3 it changes once.
    if (std::exchange(_switchesDue, 0) % 2 == 0 || IsDestroyed()) return;
    if (IsClosed())
        Open();
    else
        Close();
    if (SoundManager* sound = Sound()) sound->PlaySoundBurgerChangeState(!IsClosed());
}

// --- Waffle ---

void ChipWaffleView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) {
    ChipLiddedView::Init(playfieldView, grid, type, state, param);
    grid->OnPlayerActionEndEvent.Add(this, &ChipWaffleView::OnPlayerActionEndEvent);
}

Promise<> ChipWaffleView::Collect(const CombinationPtr& combination) {
    if (IsDestroyed() || !IsClosed()) return ChipLiddedView::Collect(combination);
    Open();
    PlayLidSound();
    _availableToLock = false;
    // Rejected, because this hit has only opened the waffle and not taken it.
    return Promise<>::Rejected();
}

void ChipWaffleView::OnPlayerActionEndEvent() {
    // After a hit in move 1, the end of that move only sets the flag again, and the end of move 2
    // closes the waffle.
    if (!std::exchange(_availableToLock, true) || IsDestroyed()) return;
    if (!IsClosed()) Close();
    PlayLidSound();
}

void ChipWaffleView::PlayLidSound() const {
    if (SoundManager* sound = Sound()) sound->PlaySoundWaffleChangeState(!IsClosed());
}
