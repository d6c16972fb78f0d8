#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class AbstractAnimationController;
class ButtonText;
class CanvasGroup;
class Image;
class ItemCountView;
class ParticleSystem;
class Text;
class UserQuest;

/// One task: its picture, its name and its price. One that was just bought is ticked off and leaves the list;
/// one that was just opened grows into it.
class TaskView : public Component {
    COMPONENT(TaskView, Component)
public:
    static constexpr float CONTENT_SCALE_TIME = 0.5f;
    static constexpr float TRANSFORM_SCALE_TIME = 0.55f;

    Ref<ButtonText> BtnBuy;

    /// Over when the row has come or gone; rejected when its window goes first.
    Promise<> Init(UserQuest* quest, Callback<> onBuy);
    UserQuest* Quest() const;
    /// Of the star in its price, in the world.
    Vector3 StarPosition() const;

    // --- What its button does while it is paid ---
    void Punch();
    void ButtonStartAnim();
    void Complete();

private:
    Promise<> AnimDone();
    Promise<> AnimShow();
    Tween ContentTween(float to);
    Tween HeightTween(float to);

    Ref<CanvasGroup> _container;
    Ref<Image> _icon;
    Ref<Text> _caption;
    Ref<ItemCountView> _price;
    Ref<AbstractAnimationController> _checkmark;
    Ref<ParticleSystem> _checkmarkParticles;

    Ref<UserQuest> _quest;
    Tween _bounce;
};
