#pragma once

#include "engine/data/Template.h"
#include "engine/scene/Object.h"

#include <string>
#include <vector>

class AbstractAnimationController;
class Animator;

// Parts of windows that play something by themselves when they appear.

/// Plays the state "Open" of the Animator beside it, out of sight until its delay is over.
class ElementAppearAnim : public Component {
    COMPONENT(ElementAppearAnim, Component)
public:
    bool AnimateAppearence = true;
    float Delay = 0;
    bool AnimateOnEnable = false; ///< each time, not only the first

    void OnCreated() override;
    void OnEnabled() override;
    void OnStart() override;

private:
    void Play();
    void PlayNow();
    Ref<Animator> _animator;
};

/// Plays a list of animations one after another, each time it is switched on; the last one repeats.
class AnimationHelper : public Component {
    COMPONENT(AnimationHelper, Component)
public:
    void OnEnabled() override;

private:
    void Play();
    float _startDelay = 0;
    bool _loopEndAnimation = true;
    std::vector<std::string> _animations;
};

/// The same for templates that only list the animations: without a delay, the last one repeating.
class CustomAnimationController : public AnimationHelper {
    COMPONENT(CustomAnimationController, AnimationHelper)
};

/// Puts up one of its templates, chosen at random, and takes it away after a while.
class RandomTemplateTimedInstantiator : public Component {
    COMPONENT(RandomTemplateTimedInstantiator, Component)
public:
    void OnStart() override;

private:
    std::vector<Template> templates;
    Ref<Object> parent;
    float timerToDestroy = 0; ///< 0: stays
    float setScale = 1;
};
