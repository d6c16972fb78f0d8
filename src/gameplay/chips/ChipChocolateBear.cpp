/*
 * Takes a bear off the board when its hit points are used up and its cell is a bottom one. Hits
 * and moves both end in CheckToCollect, so it doesn't matter which condition comes true last.
 */
#include "gameplay/chips/ChipChocolateBear.h"

#include "engine/core/Random.h"
#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/chips/ChipsFactory.h"

COMPONENT_FIELDS(ChipChocolateBear);

static const bool KNOWN = ChipsFactory::Know<ChipChocolateBear>({ChipType::CHOCOLATE_BEAR});

void ChipChocolateBear::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                             int param) {
    ChipWithStateView::Init(playfieldView, grid, type, state, param);
    // The last hit point may go while the bear is still high up, so later moves have to check
    // again.
    MoveController()->OnMoved.Add(this, [this](Vector2Int) { CheckToCollect(); });
}

void ChipChocolateBear::CheckToCollect() {
    if (CurrentState() > 0 || IsDestroyed()) return;
    // A bear without hit points ignores hits until it has come down.
    LockedForDestroying = !Cell() || !Cell()->IsBottom();
    if (!LockedForDestroying) Take(nullptr);
}

Promise<> ChipChocolateBear::CollectAnimation(const CombinationPtr& combination) {
    ChipBaseView::CollectAnimation(combination);
    if (GamePlayConst::IsHeadless()) return Promise<>::Resolved();
    return PlayClip("collect_" + std::to_string(Random::Whole(1, 4)));
}
