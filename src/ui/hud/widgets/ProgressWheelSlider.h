#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class AbstractAnimationController;
class BasicButton;
class Text;
class TweenSliderFloat;

/// Shows the player's progress towards the next spin of the wheel of fortune. When a spin is ready, a ribbon
/// asks the player to use it.
class ProgressWheelSlider : public Component {
    COMPONENT(ProgressWheelSlider, Component)
public:
    /// Shows the present state of the player's wheel.
    void UpdateSlider();
    /// Moves the bar to the player's progress, or shows the ribbon if a spin is ready. Resolved when the bar
    /// has stopped.
    Promise<> SetSliderValue(bool needAnim);
    void SetEnableDisable(bool enabled);

    void OnEnabled() override;
    void OnStart() override;

private:
    void ShowText(int progress, int need);

    Ref<TweenSliderFloat> _slider;
    Ref<Text> _progress;
    Ref<Object> _tape;
    Ref<Text> _tapeText;
    Ref<BasicButton> _selfButton;
    Ref<AbstractAnimationController> _wheel;
    Ref<Object> _alarm;
    bool _toogleWholeObject = false; ///< SetEnableDisable hides the whole object, not only the bar

    Promise<> _sliderPromise = Promise<>::Resolved();
};
