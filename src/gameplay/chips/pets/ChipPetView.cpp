/*
 * Collects animals when they reach the bottom of the board, and lets hamsters climb away from it.
 * The shared Init watches the pet's own moves and takes it on a bottom cell. A hamster also
 * follows three events of a player's action: the start tells whether it was swapped, the moment
 * before collecting stores its position, and the end decides whether it moves up.
 */
#include "gameplay/chips/pets/ChipPetView.h"

#include "config/SoundManager.h"
#include "engine/core/Random.h"
#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/board/GridView.h"
#include "gameplay/board/SwapController.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>

COMPONENT_FIELDS(ChipPetView);
COMPONENT_FIELDS(ChipCatView);
COMPONENT_FIELDS(ChipHamsterView);

static const bool KNOWN[] = {
    ChipsFactory::Know<ChipCatView>({ChipType::CAT}),
    ChipsFactory::Know<ChipHamsterView>({ChipType::HAMSTER}),
};

namespace {
constexpr float RetrySeconds = 0.5f;
constexpr float EatSeconds = 0.4f; ///< from the beginning of a jump to the sound of eating
} // namespace

void ChipPetView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) {
    ChipBaseView::Init(playfieldView, grid, type, state, param);
    LockedForDestroying = true;
    MoveController()->OnMoved.Add(this, [this](Vector2Int) {
        if (!IsDestroyed() && Cell() && Cell()->IsBottom()) Take(nullptr);
    });
}

// --- Cat ---

void ChipCatView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) {
    ChipPetView::Init(playfieldView, grid, type, state, param);
    Look().Idle();
}

Promise<> ChipCatView::CollectAnimation(const CombinationPtr& combination) {
    // A headless board skips the base class's animation as well, so nothing delays the collection
    // there.
    if (GamePlayConst::IsHeadless()) return Promise<>::Resolved();
    ChipPetView::CollectAnimation(combination);
    return PlayClip("collect_" + std::to_string(Random::Whole(0, 3)));
}

// --- Hamster ---

void ChipHamsterView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                           int param) {
    ChipPetView::Init(playfieldView, grid, type, state, param);
    grid->OnPlayerActionStartEvent.Add(this, &ChipHamsterView::SavePos);
    // A wrong swap doesn't change the stored position, because an earlier move may still need that position.
    grid->OnPlayerActionBeforeCollectEvent.Add(this, [this] { _savedPos = Position(); });
    grid->OnPlayerActionEndEvent.Add(this, &ChipHamsterView::OnPlayfieldMove);
    PlayClip("idle", true);
}

void ChipHamsterView::SavePos(CellView* cellFrom, CellView* cellTo) {
    // Set anew at the start of each action, so an earlier swap has no influence. If either cell is
    // null, the result is false.
    _isSwapped = cellFrom && cellTo && (cellFrom->Chip() == this || cellTo->Chip() == this);
}

void ChipHamsterView::OnPlayfieldMove() {
    if (!_savedPos) return;
    // Clears the stored position even if the hamster then stays, so that each one is used for a
    // single decision.
    const Vector2Int place = *std::exchange(_savedPos, std::nullopt);
    // On a headless board, a hamster that was swapped to the floor isn't collected yet. It must not climb
    // away.
    if (_isSwapped && Cell() && Cell()->IsBottom()) return;
    // Compares with the stored position, since the hamster may have fallen in the meantime. For a
    // hamster stored at {3, 5}, a collected cell {3, 2} keeps it in place, while {3, 6} or {4, 2}
    // doesn't.
    const auto isBelow = [=](Vector2Int cell) { return cell.x == place.x && cell.y < place.y; };
    if (std::ranges::none_of(Grid()->CellsCollected(), isBelow)) MoveUp();
}

void ChipHamsterView::MoveUp() {
    // Drops a waiting retry, so that there is never more than one, even when a new move of the
    // player calls this first.
    _retry.Kill();
    CellView* above = Grid()->GetCell(Position() + Vector2Int{0, 1});
    if (IsDestroyed() || !Cell() || Cell()->IsTop() || !above) return;
    const ChipBaseView* chip = above->Chip();
    // Another hamster or a chip that can't move ends the attempt for good. An empty cell above or
    // a swap that isn't possible yet leads to a retry below, which checks everything again.
    if (chip && (chip->Type() == ChipType::HAMSTER || !chip->Movable())) return;
    if (chip && Cell()->Chip() == this && SwapController::CanSwap(Cell(), above)) {
        PlayJump();
        Playfield()->SwapController()->SwapOnBackground(Cell(), above);
    } else if (!GamePlayConst::IsHeadless()) {
        _retry = DelayedCall::Tied(this, RetrySeconds, [this] { MoveUp(); });
    }
}

Promise<> ChipHamsterView::PlayJump() {
    if (SoundManager* sound = Sound()) {
        sound->PlaySoundHamsterJump();
        DelayedCall::Tied(this, EatSeconds, [] {
            if (SoundManager* later = Sound()) later->PlaySoundHamsterEat();
        }).Unscaled();
    }
    co_await PlayClip("jump");
    // The hamster may have been collected during the clip, and must not return to idling then.
    if (!IsDestroyed()) PlayClip("idle", true);
}

Promise<> ChipHamsterView::CollectAnimation(const CombinationPtr& combination) {
    ChipPetView::CollectAnimation(combination);
    const bool hasCloth = Grid()->GridIndex() > 0;
    // The wait follows the flight to the goal and not the base class's promise: 0.8 seconds in a
    // section above the lowest, 1.05 in the lowest, each times the time scale.
    return Wait((hasCloth ? LeapSeconds : LeapSeconds + DropSeconds) * GamePlayConst::TIME_SCALE());
}
