#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Component.h"
#include "engine/time/Tween.h"

#include <string>
#include <vector>

/// How the game plays animations: by name, waiting for a promise, without knowing whether a figure, a state
/// machine or plain sprites are behind it. AnimationControllerFactory finds or makes the fitting one.
///
/// What Play answers is a rule of the game, because hits, cells and turns wait for it. A one-time play is
/// over at its end, when another play replaces it, or when the controller is hidden or destroyed. Over at
/// once are a looping play and one that can't start.
///
/// What a kind of controller has no use for does nothing and answers 0, false or nothing.
class AbstractAnimationController : public Component {
    COMPONENT(AbstractAnimationController, Component)

public:
    /// The last one that was really started.
    std::string LastPlayingAnimation;
    /// The last one that was current.
    std::string LastPlayedAnimation;
    /// Seconds in which figures go over from one animation to the next.
    float DefaultMixDuration = 0;
    Promise<> currentPlayAnimationPromise;

    /// "" when none plays.
    const std::string& CurrentPlayingAnimation() const { return _current; }

    virtual Promise<> Play(const std::string& animation, bool loop = false) = 0;
    /// One after another; with `loopLast` the last one repeats, and the sequence is over when it has started.
    /// Another play in between ends the sequence.
    Promise<> PlaySequence(std::vector<std::string> animations, bool loopLast = false);
    virtual Promise<> OnCompleteCurrentAnimation() = 0;

    virtual void Pause() {}
    virtual void Resume() {}
    virtual bool Enabled() const = 0;
    virtual void SetEnabled(bool enabled) = 0;
    /// Whether it goes on while no camera sees it. Lengths hold either way.
    bool PlayOnInvisible() const { return _playOnInvisible; }
    void SetPlayOnInvisible(bool value) { _playOnInvisible = value; }

    virtual bool HasAnimation(const std::string& animation) const { return false; }
    virtual std::vector<std::string> GetAnimations() const { return {}; }
    /// Seconds into the current one.
    virtual float CurrentAnimationTime() const { return 0; }
    virtual void GoToDirectTime(float seconds) {}
    /// To a share of the current one's length.
    virtual void GoToTime(float share) {}
    void StopOnTime(float share);
    /// So that idles of like things don't go in step.
    void GoToRandomTime();

    virtual float Alpha() const = 0;
    virtual void SetAlpha(float alpha) = 0;
    virtual void SetColor(const Color& color) {}
    Tween AlphaTween(float endAlpha, float duration);

    /// Bones of a figure; for the others the objects of that name.
    virtual bool HasBone(const std::string& boneName) const { return false; }
    virtual Vector2 GetBoneLocalPosition(const std::string& boneName) const { return {}; }
    virtual void SetChildVisible(const std::string& boneName, bool visible) {}
    /// Every bone whose name begins like this.
    virtual void SetChildVisibleByPattern(const std::string& boneNamePattern, bool visible) {}

    virtual void SetTrigger(const std::string& trigger) {}
    virtual void SetInteger(const std::string& name, int value) {}
    virtual void SetBoolean(const std::string& name, bool value) {}

    /// Skins are gathered first and put on together by UpdateSkin.
    virtual void AddSkin(const std::string& value, const std::string& customName = "") {}
    virtual void RemoveSkin(const std::string& value) {}
    virtual void ClearSkin() {}
    virtual void UpdateSkin() {}
    virtual bool HasSkin(const std::string& skinName) const { return false; }

    void OnDisabled() override;
    void OnDestroyed() override;

protected:
    void SetCurrent(const std::string& animation);
    /// Ends the running play, so that who waits for it goes on.
    void EndPlay();
    bool Gone() const { return _gone || !Exists(); }

    /// The answer for a play that can't start. A caller that starts the next play at each end would never
    /// come back, so after a few such answers within a frame the next one comes a frame later.
    Promise<> OverAtOnce();

private:
    std::string _current;
    std::vector<Promise<>> _displaced;
    std::uint32_t _plays = 0; ///< plays that ended the one before
    std::int64_t _frame = -1;
    int _overInFrame = 0;
    bool _playOnInvisible = false;
    bool _gone = false;
};
