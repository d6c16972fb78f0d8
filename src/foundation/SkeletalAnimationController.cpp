/*
 * Plays the clips of a skeleton and hands out promises that tell when a clip is over. Play ends
 * the previous play, unfreezes the skeleton and starts the clip; for a clip without a loop it then
 * waits for ClipEnded, which leads to OnClipEnded and resolves the promise. Pausing only sets the
 * skeleton's `frozen` flag. Skins are gathered in a map first and reach the skeleton when
 * UpdateSkin is called. The two derived controllers add access to bones and adjust how skins or
 * colours are set.
 */
#include "foundation/SkeletalAnimationController.h"

#include "engine/core/Log.h"

#include <set>
#include <stdexcept>

COMPONENT_FIELDS(SkeletalAnimationController);
COMPONENT_FIELDS(SkeletonAnimationController);
COMPONENT_FIELDS(SkeletonGraphicAnimationController);

namespace {
/// Logs a warning about a missing clip, but only once for each clip.
void WarnOfMissing(const std::string& path, const std::string& clip) {
    // The set is shared by all controllers and lasts as long as the program, so a second object
    // with the same animation stays silent.
    static std::set<std::string> told;
    const std::string text = "The animation \"" + path + "\" has no clip \"" + clip + "\"";
    if (told.insert(text).second) LogWarning(text);
}

[[noreturn]] void ThrowNotImplemented() {
    throw std::logic_error("Not implemented: a skeleton has no state machine");
}
} // namespace

Skeleton* SkeletalAnimationController::GetAnimator() const {
    // The search runs on first use and not after a skeleton was given to Init. It takes an
    // inactive skeleton only if the first search finds none.
    if (!_skeleton.WasSet() && Owner()) {
        _skeleton = Owner()->FirstBelow<Skeleton>();
        if (!_skeleton) _skeleton = Owner()->FirstBelowOrInactive<Skeleton>();
    }
    return _skeleton;
}

// A null skeleton only causes a warning; one that was set before stays in use.
void SkeletalAnimationController::Init(Skeleton* skeleton) {
    if (skeleton)
        _skeleton = skeleton;
    else
        LogWarning("The skeleton of " + (Owner() ? Owner()->Name() : "an animation controller") +
                   " is missing");
}

bool SkeletalAnimationController::CanPlay(const std::string& animation) const {
    const Skeleton* skeleton = GetAnimator();
    if (!skeleton) return false;
    if (HasAnimation(animation)) return true;
    WarnOfMissing(skeleton->GetAnimation().Path(), animation);
    return false;
}

Promise<> SkeletalAnimationController::Play(const std::string& animation, bool loop) {
    if (CannotPlay() || !Owner()) return OverAtOnce();
    // Asking again for a clip that is still running does not restart it. Both callers wait for the
    // same promise.
    if (currentPlayAnimationPromise.IsPending() && animation == CurrentPlayingAnimation())
        return currentPlayAnimationPromise;
    EndPlay();
    // The old listener must go before the new clip starts, or it could take the end of one play
    // for the end of the other.
    _ending.End();
    // A clip without a loop needs an active object. A looping one may start on an inactive object
    // too, as nobody waits for its end.
    const bool starts = (loop || Owner()->Active()) && CanPlay(animation);
    // An empty name marks that no clip is playing.
    SetCurrent(starts ? animation : "");
    if (!starts) return currentPlayAnimationPromise = OverAtOnce();

    Skeleton& skeleton = *GetAnimator();
    // Must be read before the skeleton is unfrozen. If it was paused, it is paused again when the
    // clip ends.
    const bool wasEnabled = Enabled();
    SetEnabled(true);
    LastPlayingAnimation = animation;
    skeleton.mixSeconds = DefaultMixDuration;
    skeleton.Play(animation, loop);
    // A loop has no end to wait for, so its promise is resolved at once. It is therefore never
    // pending, and playing the same loop again goes through the whole start.
    if (loop) return currentPlayAnimationPromise = Promise<>::Resolved();
    _ending = skeleton.ClipEnded.Add(this, [this, wasEnabled] { OnClipEnded(wasEnabled); });
    return currentPlayAnimationPromise = Promise<>::Pending();
}

void SkeletalAnimationController::OnClipEnded(bool wasEnabled) {
    _ending.End();
    SetCurrent("");
    SetEnabled(wasEnabled);
    // The state is cleared first and the promise is copied, because code that waits for it may
    // call Play at once and so replace the member.
    const Promise<> play = currentPlayAnimationPromise;
    play.ResolveOnce();
}

Promise<> SkeletalAnimationController::OnCompleteCurrentAnimation() {
    // Before the first play there is no promise yet, so callers get one that is already resolved.
    return currentPlayAnimationPromise ? currentPlayAnimationPromise : Promise<>::Resolved();
}

void SkeletalAnimationController::Pause() {
    SetEnabled(false);
}
void SkeletalAnimationController::Resume() {
    SetEnabled(true);
}
bool SkeletalAnimationController::Enabled() const {
    // Without a skeleton the controller counts as disabled.
    const Skeleton* skeleton = GetAnimator();
    return skeleton && !skeleton->frozen;
}
void SkeletalAnimationController::SetEnabled(bool enabled) {
    if (Skeleton* skeleton = GetAnimator()) skeleton->frozen = !enabled;
}

bool SkeletalAnimationController::HasAnimation(const std::string& animation) const {
    const Skeleton* skeleton = GetAnimator();
    return skeleton && skeleton->GetAnimation().FindClip(animation);
}

std::vector<std::string> SkeletalAnimationController::GetAnimations() const {
    std::vector<std::string> names;
    if (const Skeleton* skeleton = GetAnimator(); skeleton && skeleton->GetAnimation())
        for (const auto& [name, clip] : skeleton->GetAnimation()->clips) names.push_back(name);
    return names;
}

float SkeletalAnimationController::CurrentAnimationTime() const {
    const Skeleton* skeleton = GetAnimator();
    return skeleton ? skeleton->Time() : 0;
}
void SkeletalAnimationController::GoToDirectTime(float seconds) {
    if (Skeleton* skeleton = GetAnimator()) skeleton->SetTime(seconds);
}
void SkeletalAnimationController::GoToTime(float share) {
    // `share` is a fraction of the clip's length: 0.5 in a clip of 2 seconds leads to second 1.
    // Nothing happens if no clip is found.
    if (Skeleton* skeleton = GetAnimator())
        if (const AnimationClip* clip = skeleton->GetAnimation().FindClip(skeleton->Clip()))
            skeleton->SetTime(share * clip->length);
}

// --- Looks ---

void SkeletalAnimationController::SetAlpha(float alpha) {
    // The value is stored even when there is no skeleton to apply it to.
    _alpha = alpha;
    if (Skeleton* skeleton = GetAnimator()) skeleton->color.a = alpha;
}
void SkeletalAnimationController::SetColor(const Color& color) {
    if (Skeleton* skeleton = GetAnimator()) skeleton->color = color;
}

void SkeletalAnimationController::SetChildVisible(const std::string& boneName, bool visible) {
    if (Skeleton* skeleton = GetAnimator()) skeleton->SetBoneVisible(boneName, visible);
}
void SkeletalAnimationController::SetChildVisibleByPattern(const std::string& boneNamePattern, bool visible) {
    const Skeleton* skeleton = GetAnimator();
    if (!skeleton || !skeleton->GetAnimation()) return;
    // The pattern is a plain prefix: "arm" matches "arm_left", but not "left_arm".
    for (const BoneData& bone : skeleton->GetAnimation()->bones)
        if (bone.name.starts_with(boneNamePattern)) SetChildVisible(bone.name, visible);
}

void SkeletalAnimationController::SetTrigger(const std::string&) {
    ThrowNotImplemented();
}
void SkeletalAnimationController::SetInteger(const std::string&, int) {
    ThrowNotImplemented();
}
void SkeletalAnimationController::SetBoolean(const std::string&, bool) {
    ThrowNotImplemented();
}

void SkeletalAnimationController::AddSkin(const std::string& value, const std::string& customName) {
    const std::string& key = customName.empty() ? value : customName;
    // The first skin under a key stays. After "red" was added as "hat", adding "blue" as "hat"
    // changes nothing until "hat" is removed.
    if (HasSkin(value) && !_skins.Has(key)) _skins[key] = value;
}
void SkeletalAnimationController::RemoveSkin(const std::string& value) {
    // Skins are removed by key, which is the custom name if one was given.
    _skins.Remove(value);
}
void SkeletalAnimationController::ClearSkin() {
    _skins.Clear();
}
void SkeletalAnimationController::UpdateSkin() {
    // The skeleton gets the complete list each time, so added and removed skins take effect
    // together here.
    std::vector<std::string> names;
    for (const auto& [key, name] : _skins) names.push_back(name);
    if (Skeleton* skeleton = GetAnimator()) skeleton->SetSkins(names);
}
bool SkeletalAnimationController::HasSkin(const std::string& skinName) const {
    const Skeleton* skeleton = GetAnimator();
    return skeleton && skeleton->GetAnimation() && skeleton->GetAnimation()->skins.Has(skinName);
}

// --- In the world ---

bool SkeletonAnimationController::HasBone(const std::string& boneName) const {
    const Skeleton* skeleton = GetAnimator();
    return skeleton && skeleton->HasBone(boneName);
}
Vector2 SkeletonAnimationController::GetBoneLocalPosition(const std::string& boneName) const {
    const Skeleton* skeleton = GetAnimator();
    return skeleton ? skeleton->BonePosition(boneName) : Vector2();
}
void SkeletonAnimationController::AddSkin(const std::string& value, const std::string& customName) {
    // Reports an unknown skin, which the base class would pass over in silence. Without a
    // skeleton, the base class adds nothing either.
    if (const Skeleton* skeleton = GetAnimator(); skeleton && !HasSkin(value))
        return LogError("skin '" + value + "' not found in " + skeleton->Owner()->Name());
    Base::AddSkin(value, customName);
}

// --- In the interface ---

SkeletonBone SkeletonGraphicAnimationController::GetBone(const std::string& boneName) const {
    Skeleton* skeleton = GetAnimator();
    // A missing skeleton or an unknown bone gives an empty SkeletonBone.
    return skeleton && skeleton->HasBone(boneName) ? SkeletonBone{skeleton, boneName} : SkeletonBone();
}
void SkeletonGraphicAnimationController::SetColor(const Color& color) {
    Base::SetColor(color);
    KeepAlpha(color.a);
}
