#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Component.h"
#include "engine/time/Tween.h"

#include <string>
#include <vector>

/// Plays animations by their names. The caller needn't know whether the object has a skeleton, a state
/// machine or only plain sprites: AnimationControllerFactory finds or makes the controller that fits the
/// object.
///
/// Game logic waits for the promise of `Play`. That promise is resolved at the animation's end, but also if
/// the animation is replaced, hidden or destroyed. For a repeated animation, the promise is resolved at once.
///
/// Functions that a kind of controller has no use for do nothing, and return 0, false or an empty value. Only
/// the functions for state machines throw if the controller plays a skeleton.
class AbstractAnimationController : public Component {
    COMPONENT(AbstractAnimationController, Component)

public:
    /// The name of the animation that was started last.
    std::string LastPlayingAnimation;
    /// The last value of `CurrentPlayingAnimation` that wasn't "".
    std::string LastPlayedAnimation;
    /// Seconds in which a skeleton blends from one animation into the next.
    float DefaultMixDuration = 0;
    Promise<> currentPlayAnimationPromise;

    /// The name of the animation that `Play` has started; "" after its end.
    const std::string& CurrentPlayingAnimation() const { return _current; }

    virtual Promise<> Play(const std::string& animation, bool loop = false) = 0;
    /// Plays the animations one after another. With `loopLast`, the last one is repeated, and the promise is
    /// resolved when that one has started. The sequence ends when another animation is started.
    Promise<> PlaySequence(std::vector<std::string> animations, bool loopLast = false);
    virtual Promise<> OnCompleteCurrentAnimation() = 0;

    virtual void Pause() {}
    virtual void Resume() {}
    virtual bool Enabled() const = 0;
    virtual void SetEnabled(bool enabled) = 0;
    /// A flag that has no effect.
    bool PlayOnInvisible() const { return _playOnInvisible; }
    void SetPlayOnInvisible(bool value) { _playOnInvisible = value; }

    virtual bool HasAnimation(const std::string& animation) const { return false; }
    virtual std::vector<std::string> GetAnimations() const { return {}; }
    /// The time that the current animation has reached, in seconds.
    virtual float CurrentAnimationTime() const { return 0; }
    virtual void GoToDirectTime(float seconds) {}
    /// Jumps to a share of the current animation's length, from 0 to 1.
    virtual void GoToTime(float share) {}
    void StopOnTime(float share);
    /// Jumps to a random time of the current animation, so that similar objects don't move in step.
    void GoToRandomTime();

    virtual float Alpha() const = 0;
    virtual void SetAlpha(float alpha) = 0;
    virtual void SetColor(const Color& color) {}
    Tween AlphaTween(float endAlpha, float duration);

    /// True if the skeleton has this bone. For an object without a skeleton, a child object stands for the
    /// bone. Always false for skeletons in the interface.
    virtual bool HasBone(const std::string& boneName) const { return false; }
    virtual Vector2 GetBoneLocalPosition(const std::string& boneName) const { return {}; }
    virtual void SetChildVisible(const std::string& boneName, bool visible) {}
    /// Shows or hides each bone whose name begins with this text.
    virtual void SetChildVisibleByPattern(const std::string& boneNamePattern, bool visible) {}

    virtual void SetTrigger(const std::string& trigger) {}
    virtual void SetInteger(const std::string& name, int value) {}
    virtual void SetBoolean(const std::string& name, bool value) {}

    /// Adds a skin to those that the next `UpdateSkin` puts on the skeleton. If `customName` is given,
    /// `RemoveSkin` needs that name.
    virtual void AddSkin(const std::string& value, const std::string& customName = "") {}
    virtual void RemoveSkin(const std::string& value) {}
    virtual void ClearSkin() {}
    virtual void UpdateSkin() {}
    virtual bool HasSkin(const std::string& skinName) const { return false; }

    void OnDisabled() override;
    void OnDestroyed() override;

protected:
    void SetCurrent(const std::string& animation);
    /// Resolves the promise of the running animation, so that code that waits for its end goes on.
    void EndPlay();
    bool CannotPlay() const { return _gone || !Exists(); }

    /// The result of `Play` for an animation that can't start: a promise that is resolved at once. If there
    /// are many of them in one frame, the next ones are resolved a frame later. Otherwise, code that starts
    /// an animation again at each end would never return.
    Promise<> OverAtOnce();

private:
    std::string _current;
    std::vector<Promise<>> _displaced;
    std::uint32_t _plays = 0; ///< calls of `EndPlay`, by which `PlaySequence` notices another animation
    std::int64_t _frame = -1;
    int _overInFrame = 0;
    bool _playOnInvisible = false;
    bool _gone = false;
};
