#pragma once

#include "engine/data/Template.h"
#include "engine/scene/Object.h"

#include <string>
#include <vector>

class AbstractAnimationController;
class Animator;

// Components that act by themselves when their object appears.

/// Plays the animation "Open" of its object's Animator when the object appears. With a `Delay`, the object
/// stays invisible until the animation begins.
class ElementAppearAnim : public Component {
    COMPONENT(ElementAppearAnim, Component)
public:
    bool AnimateAppearence = true;
    float Delay = 0;
    bool AnimateOnEnable = false; ///< true to play whenever the object is activated, false for only once

    void OnCreated() override;
    void OnEnabled() override;
    void OnStart() override;

private:
    void Play();
    void PlayNow();
    Ref<Animator> _animator;
};

/// Plays a list of animations one after another whenever its object is activated. The last one is repeated,
/// unless the template says otherwise.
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

/// Another name for `AnimationHelper` in XML templates. No template uses it now.
class CustomAnimationController : public AnimationHelper {
    COMPONENT(CustomAnimationController, AnimationHelper)
};

/// Creates an object from one of its templates, chosen at random, and can destroy it after some seconds.
class RandomTemplateTimedInstantiator : public Component {
    COMPONENT(RandomTemplateTimedInstantiator, Component)
public:
    void OnStart() override;

private:
    std::vector<Template> templates;
    Ref<Object> parent;
    float timerToDestroy = 0; ///< seconds until the created object begins to disappear; 0 if it stays
    float setScale = 1;
};
