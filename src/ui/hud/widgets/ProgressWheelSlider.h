#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class AbstractAnimationController;
class BasicButton;
class Text;
class TweenSliderFloat;

/// How many wins the player has collected towards the next spin of the wheel; when there is one, a ribbon
/// calls for it.
class ProgressWheelSlider : public Component {
    COMPONENT(ProgressWheelSlider, Component)
public:
    /// From the wheel's model, after the update that is under way.
    void UpdateSlider();
    /// A player who holds a token has all that is needed. Resolved when the bar rests.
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
    bool _toogleWholeObject = false; ///< all of it is hidden, not the bar alone

    Promise<> _sliderPromise = Promise<>::Resolved();
};
