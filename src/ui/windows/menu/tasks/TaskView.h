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

/// A row with one task: its picture, name and price. A task that was just finished is ticked off and
/// disappears.
class TaskView : public Component {
    COMPONENT(TaskView, Component)
public:
    static constexpr float CONTENT_SCALE_TIME = 0.5f;
    static constexpr float TRANSFORM_SCALE_TIME = 0.55f;

    Ref<ButtonText> BtnBuy;

    /// Fills in the row, and animates it if the task is new or was just finished. Resolved when the animation
    /// has ended.
    Promise<> Init(UserQuest* quest, Callback<> onBuy);
    UserQuest* Quest() const;
    /// World position of the star in the task's price.
    Vector3 StarPosition() const;

    // --- Animations of the button when the task is paid ---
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
