/*
 * Sets off a TNT bomb: the bomb itself is collected first, and then a wave of hits runs over the
 * square around it. `Force` sets the size of that square and also tells a single bomb from a
 * doubled one, which starts later and frees its cell later. It must have its final value, above
 * zero, before `Collect` is called.
 */
#include "gameplay/chips/ChipTNTBombView.h"

#include "gameplay/board/GridView.h"
#include "gameplay/board/HitWave.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"

COMPONENT_FIELDS(ChipTNTBombView);

static const bool KNOWN = ChipsFactory::Know<ChipTNTBombView>({ChipType::TNT});

namespace {
constexpr float BlastSeconds = 0.3f; ///< until the blast has reached its full width
} // namespace

float ChipTNTBombView::TimeToFreeCell() const {
    return (IsDouble() ? 2.0f : 0.6f) * GamePlayConst::TIME_SCALE();
}

Promise<> ChipTNTBombView::Collect(const CombinationPtr& combination) {
    if (IsDestroyed()) return Promise<>::Resolved();
    if (LockedForDestroying) return Promise<>::Rejected();
    // The base class's `Collect` may destroy the bomb, yet members are still read after it. For
    // the same reason, the grid and the position are fetched beforehand.
    const Keep<ChipTNTBombView> self(this);
    const Ref<GridView> grid = Grid();
    const Vector2Int middle = Position();
    const Promise<> collected = ChipBombAbstractView::Collect(combination);
    CreateFragments(middle);

    HitWave blast{Combination::Of(CombinationType::BOMB_SINGLE)};
    blast.start = StartCollectDelay();
    // Any force reaches the edge in the same 0.3 seconds: force 2 takes 0.15 per cell, force 4
    // takes 0.075.
    blast.secondsPerCell = BlastSeconds / static_cast<float>(Force);
    blast.timeToFreeCell = 0.5f;
    // If honey has taken the hit, the bomb still lies there, and its own blast must not set it off again.
    blast.leavesMiddle = !IsDestroyed();
    // With force 2 at (5, 5), the corners are (3, 3) and (7, 7), a square of 5 by 5 cells.
    blast.Run(*grid, middle, middle - Vector2Int{Force, Force}, middle + Vector2Int{Force, Force});
    return collected;
}

Promise<> ChipTNTBombView::CollectAnimation(const CombinationPtr& combination) {
    if (GamePlayConst::IsHeadless()) return Promise<>::Resolved();
    ChipBombAbstractView::CollectAnimation(combination);
    After(DelayToPlayCollectSound(), [this] { Look().ShakeBoard(); });
    return PlayClip(IsDouble() ? "collect_2" : "collect");
}
