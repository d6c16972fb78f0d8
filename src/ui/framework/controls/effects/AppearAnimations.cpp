/*
 * Plays animations, or creates a randomly chosen object, when an object appears. During a delay,
 * the two animation components hide their object, one by its scale and the other by its alpha, and
 * show it again just before they play.
 */
#include "ui/framework/controls/effects/AppearAnimations.h"

#include "engine/anim/Animator.h"
#include "engine/core/Log.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/time/DelayedCall.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/AnimationControllerFactory.h"
#include "foundation/Format.h"
#include "ui/framework/controls/effects/Chance.h"

COMPONENT_FIELDS(ElementAppearAnim, FIELD(AnimateAppearence), FIELD(Delay), FIELD(AnimateOnEnable));
COMPONENT_FIELDS(AnimationHelper, FIELD(_startDelay), FIELD(_loopEndAnimation), FIELD(_animations));
COMPONENT_FIELDS(CustomAnimationController);
COMPONENT_FIELDS(RandomTemplateTimedInstantiator, FIELD(templates), FIELD(parent).Optional(),
                 FIELD(timerToDestroy), FIELD(setScale));

void ElementAppearAnim::OnCreated() {
    _animator = Get<Animator>();
    // An enabled Animator could play by itself, even though no animation is wanted here.
    if (_animator && !AnimateAppearence) _animator->SetEnabled(false);
}
void ElementAppearAnim::OnEnabled() {
    // `OnEnabled` and `OnStart` test opposite values, so the first activation doesn't play the
    // animation twice.
    if (AnimateOnEnable) Play();
}
void ElementAppearAnim::OnStart() {
    if (!AnimateOnEnable) Play();
}

void ElementAppearAnim::Play() {
    if (!_animator || !AnimateAppearence) return;
    if (Delay <= 0) return PlayNow();
    // The Animator stays off during the delay, so that it doesn't animate the object before
    // `PlayNow`.
    _animator->SetEnabled(false);
    Owner()->SetScale(0);
    DelayedCall::Tied(this, Delay, [this] {
        Owner()->SetScale(1);
        PlayNow();
    });
}

void ElementAppearAnim::PlayNow() {
    _animator->SetEnabled(true);
    AnimationControllerFactory::CreateAnimationController(Owner())->Play("Open").Finally(this, [this] {
        if (_animator) _animator->SetEnabled(false);
    });
}

void AnimationHelper::OnEnabled() {
    // Comes first because the delayed call and `Play` fetch the controller with `Get`.
    auto* controller = AnimationControllerFactory::CreateAnimationController(Owner());
    if (_animations.empty()) return LogWarning("No animations for play.");
    if (_startDelay <= 0) return Play();
    controller->SetAlpha(0);
    DelayedCall::Tied(this, _startDelay, [this] {
        // The object may have been deactivated during the delay. Its next activation starts a new
        // one.
        if (!ActiveAndEnabled()) return;
        Get<AbstractAnimationController>()->SetAlpha(1);
        Play();
    });
}

void AnimationHelper::Play() {
    Get<AbstractAnimationController>()->PlaySequence(_animations, _loopEndAnimation);
}

void RandomTemplateTimedInstantiator::OnStart() {
    if (templates.empty()) return;
    // With 3 templates, a share of 0.5 gives 1.5, which is cut to index 1.
    const Template& chosen = templates[Chance::Below(templates.size())];
    if (!chosen) return LogWarning("No template " + chosen.Path());
    Object* made = chosen.Make(parent ? parent.Get() : Owner().Get());
    made->SetScale(made->Scale() * setScale);
    if (timerToDestroy <= 0) return;
    // Tied to the created object and not to this component, because the callback works on that
    // object.
    DelayedCall::Tied(made, timerToDestroy, [made] {
        auto* particles = made->FirstBelow<ParticleSystem>();
        if (!particles) return made->Destroy();
        particles->Stop(); // lets the remaining particles live to their end
        LogMessage(Format("ANIM CURVE {} {}", particles->StartLifetime(0), particles->StartLifetime(1)));
        // With a `timerToDestroy` of 3 and a lifetime of 2, the object is gone after about 5
        // seconds.
        made->Destroy(particles->StartLifetime(1));
    }).Unscaled();
}
