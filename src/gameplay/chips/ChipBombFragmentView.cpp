/*
 * Flies a bomb's fragment to a random cell, hits that cell and destroys the fragment. `Collect` is
 * the launch here rather than a hit: as a coroutine it picks the target, waits for the flight and
 * then passes a hit on.
 */
#include "gameplay/chips/ChipBombFragmentView.h"

#include "config/SoundManager.h"
#include "core/Utils.h"
#include "gameplay/board/BoardFlight.h"
#include "gameplay/board/GridView.h"
#include "gameplay/board/RunningAction.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(ChipBombFragmentView);

static const bool KNOWN = ChipsFactory::Know<ChipBombFragmentView>({ChipType::BOMB_FRAGMENT});

namespace {
constexpr float SecondsAfterHit = 0.5f; ///< from the hit until the fragment's object is destroyed
} // namespace

void ChipBombFragmentView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                                int param) {
    ChipBaseView::Init(playfieldView, grid, type, state, param);
    _level = state;
    Look().ShowLevel(_level);
    // Comes after `_level` is set, because `PlayAppearSound` reads it.
    Appear();
}

Promise<> ChipBombFragmentView::Collect(const CombinationPtr&) {
    // Lives as long as the coroutine, so it spans the flight and the hit but not the delay before
    // the object is destroyed.
    const RunningAction action(Playfield(), {"BombFragmentView.Collect{0}", Id()});
    // Chosen before the flight and not reserved: the hit goes to whatever the cell holds on
    // arrival, and several fragments may pick the same cell.
    const Ref<CellView> target = GetTarget();
    co_await Fly(Owner(), Vector2(target->Position()));
    Look().Collect(nullptr);
    target->Collect(Combination::Of(CombinationType::BOMB_FRAGMENT), 0.2f);
    if (GamePlayConst::IsHeadless()) {
        SetDestroyed();
        co_return;
    }
    PlayCollectSound();
    DelayedCall::Tied(this, SecondsAfterHit, [this] { SetDestroyed(); }).Unscaled();
}

CellView* ChipBombFragmentView::GetTarget() const {
    const auto canBeHit = [](const ChipBaseView* chip) { return chip && !chip->LockedForDestroying; };
    std::vector<CellView*> cells, all;
    for (const auto& cell : Grid()->Cells()) {
        all.push_back(cell);
        if (canBeHit(cell->Chip()) || canBeHit(cell->ChipBottom())) cells.push_back(cell);
    }
    // If no cell has a chip that can be hit, any cell will do, so the fragment still has somewhere
    // to fly.
    return Utils::RandomElement(cells.empty() ? all : cells);
}

void ChipBombFragmentView::PlayAppearSound() {
    if (SoundManager* sound = Sound()) sound->PlayChipAppearSound(Type(), _level);
}

void ChipBombFragmentView::PlayCollectSound() {
    if (SoundManager* sound = Sound()) sound->PlayChipCollectSound(Type(), _level);
}
