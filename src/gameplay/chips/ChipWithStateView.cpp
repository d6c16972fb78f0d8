#include "gameplay/chips/ChipWithStateView.h"

#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/LevelWarning.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(ChipWithStateView);

void ChipWithStateView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                             int param) {
    ChipBaseView::Init(playfieldView, grid, type, state, param);
    _currentState = state ? std::clamp(state, 1, MaxState()) : DefaultState();
    if (state && state != _currentState)
        LevelWarning(playfieldView->Factory()->Place() + ": state " + std::to_string(state) + " of kind " +
                     std::to_string(static_cast<int>(type)) + " is cut to " + std::to_string(_currentState));
    if (Falls()) AddMoveController<ChipMoveController>();
    PlayClip("st_" + std::to_string(_currentState), true);
}

Promise<> ChipWithStateView::Collect(const CombinationPtr& combination) {
    if (IsDestroyed()) return Promise<>::Resolved();
    if (LockedForDestroying) return Promise<>::Rejected();
    if (TryCollectHoney(combination)) return Promise<>::Resolved();
    if (_currentState > 1) return StepDown();
    _currentState = 0;
    return ChipBaseView::Collect(combination);
}

Promise<> ChipWithStateView::StepDown() {
    --_currentState;
    PlayHitSound();
    return CollectAnimation(nullptr);
}

Promise<> ChipWithStateView::CollectAnimation(const CombinationPtr& combination) {
    if (GamePlayConst::IsForceAnimation()) return Promise<>::Resolved();
    if (IsDestroyed()) ChipBaseView::CollectAnimation(combination);
    const std::string state = std::to_string(_currentState);
    return PlayClip("st_" + std::to_string(_currentState + 1) + "-" + state).Then(this, [this, state] {
        if (std::to_string(_currentState) == state) PlayClip("st_" + state, true);
    });
}
