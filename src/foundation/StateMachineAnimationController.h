#pragma once

#include "foundation/AbstractAnimationController.h"

#include "engine/anim/Animator.h"

class Skeleton;
class SpriteRenderer;

/// Plays the states of an `Animator`. A state that isn't repeated is over when it was played once, or when
/// the animator has left it.
class StateMachineAnimationController final : public AbstractAnimationController {
    COMPONENT(StateMachineAnimationController, AbstractAnimationController)

public:
    /// The animator that this controller plays: the one given to `Init`, or else the first on its object or
    /// below. Active ones come before inactive ones.
    Animator* GetAnimator() const;
    void Init(Animator* animator);

    Promise<> Play(const std::string& animation, bool loop = false) override;
    /// The promise of the last animation that was started. If there was none, that of `OnChangeStage`.
    Promise<> OnCompleteCurrentAnimation() override;
    Promise<> OnChangeStage();
    /// Stops the animator. If an animation is running that isn't repeated, the animator soon starts again.
    void Pause() override { SetEnabled(false); }
    void Resume() override { SetEnabled(true); }
    bool Enabled() const override;
    void SetEnabled(bool enabled) override;
    bool HasAnimation(const std::string& animation) const override;
    std::vector<std::string> GetAnimations() const override;
    float CurrentAnimationTime() const override;

    float Alpha() const override { return _alpha; }
    /// Sets the opacity of the sprites and skeletons. An opacity other than 1 also stops the animator and the
    /// particles.
    void SetAlpha(float alpha) override;
    bool IsAnimatorNeedToBeActive() const { return _alpha == 1; }
    bool HasBone(const std::string& boneName) const override;
    Vector2 GetBoneLocalPosition(const std::string& boneName) const override;

    void SetTrigger(const std::string& trigger) override;
    void SetInteger(const std::string& name, int value) override;
    void SetBoolean(const std::string& name, bool value) override;

private:
    void WatchPlay(const std::string& animation);

    mutable Ref<Animator> _animator;
    Subscription _watch;
    float _alpha = 1;
    bool _alphaIsValid = true;
    std::vector<Ref<SpriteRenderer>> _renderers;
    std::vector<Ref<Skeleton>> _skeletons;
    bool _renderersKnown = false;
    bool _skeletonsKnown = false;
};
