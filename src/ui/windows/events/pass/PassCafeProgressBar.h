#pragma once

#include "engine/time/Easing.h"
#include "ui/windows/events/pass/PassProgressBar.h"

class AbstractAnimationController;
class ItemCountView;
class ParticleSystem;
class Slider;
class Text;
class UserPassCafe;

/// Shows how many points lead to the next step of the café pass, and that step's number. After the last step,
/// the bar shows a reward of the cash box instead of a number.
class PassCafeProgressBar final : public PassProgressBar {
    COMPONENT(PassCafeProgressBar, PassProgressBar)

public:
    Vector3 DropPosition() const override { return _dropRect->Position(); }
    void Init(UserPassBase* userPass) override;
    Promise<> AnimateProgress(int addValue, Promise<> delayPromise) override;

    void SetProgress(int totalProgress);

private:
    void SetProgressText(int value, int max);
    void ShowGoal(int totalProgress);
    void ShowCashboxReward(int totalProgress);
    Promise<> Fill(int points);
    Promise<> ChangeStage(int totalProgress);

    Ref<Slider> _slider;
    Ref<Text> _textProgress, _textStage;
    Ref<ItemCountView> _itemCountView;
    Ref<Object> _circle;
    Ref<AbstractAnimationController> _circleAnim;
    Ref<Object> _dropRect;
    Ref<ParticleSystem> _sliderParticle;
    float _sliderAnimDuration = 0.5f; ///< seconds in which the bar fills from 0 to its end
    Easing _sliderAnimEase = Easing::InSine;

    Ref<UserPassCafe> _pass;
};
