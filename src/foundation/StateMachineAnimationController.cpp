/*
 * Plays an `Animator`'s states by name and reports their end through promises. `Play` starts a
 * state and, unless it is repeated, has `WatchPlay` check the animator in each frame until the
 * state is over; then the current name is cleared and the promise resolved. `SetAlpha` works on
 * the same animator and stops it at an opacity other than 1, but a running watch switches it on
 * again.
 */
#include "foundation/StateMachineAnimationController.h"

#include "engine/anim/Skeleton.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/time/Streams.h"

COMPONENT_FIELDS(StateMachineAnimationController);

namespace {
// Searches only while `known` is false, so a caller who wants a new search must reset that flag.
// Callers test each `Ref` before use, as a component can be destroyed after the search.
template <class T>
void Collect(Object* object, std::vector<Ref<T>>& list, bool& known) {
    if (std::exchange(known, true)) return;
    list.clear();
    for (T* component : object->AllBelow<T>()) list.push_back(component);
}
} // namespace

Animator* StateMachineAnimationController::GetAnimator() const {
    if (!_animator.WasSet() && Owner()) {
        _animator = Owner()->FirstBelow<Animator>();
        if (!_animator) _animator = Owner()->FirstBelowOrInactive<Animator>();
        if (_animator) _animator->keepsState = true;
    }
    return _animator;
}

void StateMachineAnimationController::Init(Animator* animator) {
    _animator = animator;
    // Needed here too, because `GetAnimator` sets this flag only on an animator that it found
    // itself.
    if (animator) animator->keepsState = true;
}

Promise<> StateMachineAnimationController::Play(const std::string& animation, bool loop) {
    if (CannotPlay()) return OverAtOnce();
    EndPlay();
    _watch.End();
    Animator* animator = GetAnimator();
    if (!animator) {
        SetCurrent("");
        return currentPlayAnimationPromise = OverAtOnce();
    }
    if (animation == CurrentPlayingAnimation()) return currentPlayAnimationPromise;
    SetCurrent(animation);
    LastPlayingAnimation = animation;
    animator->SetEnabled(true);
    animator->Play(animation);
    // A repeated state has no end to wait for: its promise is resolved from the start, and no
    // watch is set up.
    if (loop) return currentPlayAnimationPromise = Promise<>::Resolved();
    WatchPlay(animation);
    return currentPlayAnimationPromise = Promise<>::Pending();
}

void StateMachineAnimationController::WatchPlay(const std::string& animation) {
    _watch = Streams::EveryFrame(this, [this, animation] {
        if (Animator* animator = _animator) {
            if (!animator->ActiveAndEnabled()) animator->SetEnabled(true);
            if (animator->StateName() == animation && animator->StateShare() < 1) return;
        }
        // All of this comes before the promise is resolved, because a handler may call `Play`
        // again. Ending the watch or clearing the name afterwards would undo the new play. The
        // copy keeps hold of the old promise when `Play` replaces the member.
        _watch.End();
        SetCurrent("");
        const Promise<> play = currentPlayAnimationPromise;
        play.ResolveOnce();
    });
}

Promise<> StateMachineAnimationController::OnCompleteCurrentAnimation() {
    return currentPlayAnimationPromise ? currentPlayAnimationPromise : OnChangeStage();
}

// Compares with the state's name at the time of this call, so starting the same state anew doesn't
// count as a change. Without an animator there is nothing to wait for.
Promise<> StateMachineAnimationController::OnChangeStage() {
    Animator* animator = GetAnimator();
    if (!animator) return Promise<>::Resolved();
    const auto changed = Promise<>::Pending();
    Streams::OnceWhenTrue(
        animator,
        [animator, state = animator->StateName()] {
            if (!animator->ActiveAndEnabled()) animator->SetEnabled(true);
            return animator->StateName() != state;
        },
        [changed] { changed.ResolveOnce(); });
    return changed;
}

bool StateMachineAnimationController::Enabled() const {
    const Animator* animator = GetAnimator();
    return animator && animator->Enabled();
}
void StateMachineAnimationController::SetEnabled(bool enabled) {
    if (Animator* animator = GetAnimator()) animator->SetEnabled(enabled);
}

bool StateMachineAnimationController::HasAnimation(const std::string& animation) const {
    const Animator* animator = GetAnimator();
    return animator && animator->GetAnimation().FindClip(animation);
}
std::vector<std::string> StateMachineAnimationController::GetAnimations() const {
    std::vector<std::string> names;
    if (const Animator* animator = GetAnimator(); animator && animator->GetAnimation())
        for (const auto& [name, clip] : animator->GetAnimation()->clips) names.push_back(name);
    return names;
}
float StateMachineAnimationController::CurrentAnimationTime() const {
    const Animator* animator = GetAnimator();
    return animator ? animator->StateTime() : 0;
}

void StateMachineAnimationController::SetAlpha(float alpha) {
    // A first call with 1 ends here, as that is the initial opacity. After a call gets past this
    // line, the flag stays false, and even an equal opacity is written again.
    if (alpha == _alpha && _alphaIsValid) return;
    _alphaIsValid = false;
    _alpha = alpha;
    if (CannotPlay() || !Owner()) return;
    // Collects the sprites again if the animator is started or stopped here, because other code may have
    // activated more sprites.
    for (bool again = true; again;) {
        Collect(Owner(), _renderers, _renderersKnown);
        for (const auto& renderer : _renderers)
            if (renderer) renderer->color.a = alpha;
        Collect(Owner(), _skeletons, _skeletonsKnown);
        for (const auto& skeleton : _skeletons)
            if (skeleton) skeleton->color.a = alpha;
        // With a running animator and an opacity of 0.5, the first pass writes 0.5 and stops the
        // animator. The second pass writes 0.5 to the newly collected sprites, finds the animator
        // as it should be and ends the loop. The skeletons are not collected again.
        again = GetAnimator() && Enabled() != IsAnimatorNeedToBeActive();
        if (!again) break;
        SetEnabled(IsAnimatorNeedToBeActive());
        _renderersKnown = false;
    }
    for (ParticleSystem* particles : Owner()->AllBelow<ParticleSystem>())
        alpha == 1 ? particles->Play() : particles->Stop();
}

bool StateMachineAnimationController::HasBone(const std::string& boneName) const {
    const Animator* animator = GetAnimator();
    return animator && animator->Owner()->Find(boneName);
}
Vector2 StateMachineAnimationController::GetBoneLocalPosition(const std::string& boneName) const {
    // `HasBone` has called `GetAnimator`, so `_animator` is set here. A missing bone gives the
    // same result as one at the origin.
    return HasBone(boneName) ? Vector2(_animator->Owner()->Find(boneName)->LocalPosition()) : Vector2();
}

void StateMachineAnimationController::SetTrigger(const std::string& trigger) {
    if (Animator* animator = GetAnimator()) animator->SetTrigger(trigger);
}
void StateMachineAnimationController::SetInteger(const std::string& name, int value) {
    if (Animator* animator = GetAnimator()) animator->SetNumber(name, value);
}
void StateMachineAnimationController::SetBoolean(const std::string& name, bool value) {
    if (Animator* animator = GetAnimator()) animator->SetFlag(name, value);
}
