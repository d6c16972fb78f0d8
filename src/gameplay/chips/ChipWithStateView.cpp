/*
 * Runs chips that lose one hit point per hit. `Collect` first sorts out hits that don't count,
 * lowers the state, and then either takes the chip or shows that it survived. The clip names are
 * built from the state after the hit, so the state must change before anything is played.
 */
#include "gameplay/chips/ChipWithStateView.h"

#include "gameplay/chips/ChipClips.h"
#include "gameplay/chips/ChipLook.h"

COMPONENT_FIELDS(ChipWithStateView);

void ChipWithStateView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                             int param) {
    ChipBaseView::Init(playfieldView, grid, type, state, param);
    if (!ReadsState()) state = RecordedState(state);
    // A state of 0 means that none was given: a cookie then starts with 1 hit point, an avocado
    // with 3.
    SetState(state ? Bounded("state", state, 1, MaxState()) : DefaultState());
    Rest();
}

Promise<> ChipWithStateView::Collect(const CombinationPtr& combination) {
    if (IsDestroyed()) return Promise<>::Resolved();
    if (LockedForDestroying) return Promise<>::Rejected();
    // Honey comes first, so a hit that it takes costs no hit point and isn't checked against
    // `_hits`. State 0 occurs here for kinds that stay after their last hit.
    if (TryCollectHoney(combination) || _currentState == 0) return Promise<>::Resolved();
    if (TakesOneHitPerCombination() && !_hits.IsNew(combination)) return Promise<>::Rejected();
    SetState(_currentState - 1);
    const Promise<> seen = _currentState == 0 && GoesWithLastHit() ? Take(combination) : SurviveHit();
    AfterHit();
    return seen;
}

Promise<> ChipWithStateView::SurviveHit() {
    if (CountsHit()) CountUnit();
    if (GamePlayConst::IsHeadless()) {
        if (PausesAfterHit()) Pause(PauseAfterHit(0));
        return Promise<>::Resolved();
    }
    PlayHitSound();
    Look().Hit();
    const std::string clip = StepClip();
    // The lock lasts as long as the clip requires. A headless board plays none and so passes a
    // length of 0 above.
    if (PausesAfterHit()) Pause(PauseAfterHit(ChipClips::Length(Type(), clip)));
    return ShowStep(clip);
}

void ChipWithStateView::SetState(int state) {
    _currentState = state;
    Look().ShowHitPoints(state, MaxState());
}

void ChipWithStateView::Pause(const Promise<>& end) {
    LockedForDestroying = _isPaused = true;
    end.Then(this, [this] {
        _isPaused = false;
        // A chip destroyed during the pause stays locked.
        LockedForDestroying = IsDestroyed();
    });
}

// --- What is seen ---

std::string ChipWithStateView::StepClip() const {
    // Going from 3 to 2, the state is already 2, which gives "st_3-2".
    return "st_" + std::to_string(_currentState + 1) + "-" + std::to_string(_currentState);
}

std::string ChipWithStateView::RestClip() const {
    return "st_" + std::to_string(_currentState);
}

Promise<> ChipWithStateView::ShowStep(const std::string& clip) {
    if (GamePlayConst::IsHeadless()) return Promise<>::Resolved();
    Look().Play(clip, false);
    // This wait is tied to the board and not to the chip: the caller must go on even if a later hit destroys
    // the chip meanwhile.
    return Wait(ChipClips::Length(Type(), clip)).Then(this, [this, step = ++_stepsShown] {
        // A second hit during the first clip raises `_stepsShown` to 2. The first wait, which
        // holds 1, then does nothing, and so doesn't cut the second clip short.
        if (step == _stepsShown && !IsDestroyed()) Rest();
    });
}

void ChipWithStateView::Rest() {
    if (!GamePlayConst::IsHeadless()) Look().Play(RestClip(), true);
}

Promise<> ChipWithStateView::CollectAnimation(const CombinationPtr& combination) {
    if (GamePlayConst::IsHeadless()) return Promise<>::Resolved();
    ChipBaseView::CollectAnimation(combination);
    // After the last hit the state is already 0, so the default clip is "st_1-0".
    return PlayClip(StepClip());
}
