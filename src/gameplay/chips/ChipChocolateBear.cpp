#include "gameplay/chips/ChipChocolateBear.h"

#include "core/SoundManager.h"
#include "engine/core/Random.h"
#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/chips/ChipsFactory.h"

#include <algorithm>

COMPONENT_FIELDS(ChipChocolateBear);

static const bool known = ChipsFactory::Know<ChipChocolateBear>({ChipType::CHOCOLATE_BEAR});

/// Always whole, whatever the level says.
void ChipChocolateBear::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int, int param) {
    ChipWithStateView::Init(playfieldView, grid, type, 0, param);
    AddMoveController<ChipMoveController2x2>();
    MoveController()->OnMoved.Add(this, [this](Vector2Int) { CheckToCollect(); });
}

Promise<> ChipChocolateBear::Collect(const CombinationPtr& combination) {
    if (IsDestroyed() || LockedForDestroying) return Promise<>::Resolved();
    if (std::find(_affectedCombinations.begin(), _affectedCombinations.end(), combination) !=
        _affectedCombinations.end())
        return Promise<>::Rejected();
    _affectedCombinations.push_back(combination);
    if (CurrentState() == 0) return Promise<>::Resolved();
    const Promise<> step = StepDown();
    CheckToCollect();
    return step;
}

void ChipChocolateBear::PlayHitSound() {
    if (SoundManager* sound = Sound()) sound->PlayChipCollectSound(Type(), CurrentState() + 1);
}

void ChipChocolateBear::CheckToCollect() {
    if (CurrentState() > 0 || IsDestroyed()) return;
    LockedForDestroying = !Cell() || !Cell()->IsBottom(); // it waits until it has come down
    if (!LockedForDestroying) ChipBaseView::Collect(nullptr);
}

Promise<> ChipChocolateBear::CollectAnimation(const CombinationPtr& combination) {
    if (!IsDestroyed()) return ChipWithStateView::CollectAnimation(combination);
    ChipBaseView::CollectAnimation(combination);
    if (GamePlayConst::IsForceAnimation()) return Promise<>::Resolved();
    return PlayClip("collect_" + std::to_string(Random::Whole(1, 4)));
}
