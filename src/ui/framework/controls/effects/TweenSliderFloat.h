#pragma once

#include "engine/core/Observable.h"
#include "engine/core/Promise.h"
#include "engine/scene/Component.h"
#include "engine/time/Tween.h"

#include <optional>

class ParticleSystem;
class Slider;
class Text;

/// A progress bar that moves smoothly: the caller sets the real value, and the displayed value follows.
class TweenSliderFloat : public Component {
    COMPONENT(TweenSliderFloat, Component)
public:
    float TIME_DISPLAY_UPDATE = 1;
    /// True if the bar's text is a percentage such as "75%", false if it is a number such as "0.75".
    bool TextAsPercent = false;

    Observable<float> DisplayValue;
    Observable<float> RealValue;
    Observable<bool> IsMoving;

    void Set(float value, bool instant);
    void SetupValues(float min, float max);
    /// Sets the easing curve of all later movements of the bar.
    void SetEasing(Easing ease) { _choosedEasing = ease; }
    /// Sets the text that shows the bar's displayed value; null for none.
    void SetupText(Text* textMesh);
    /// Resolved when the bar's present movement ends, or when a new target interrupts it.
    const Promise<>& TweenPromise() const { return _tweenPromise; }

    void OnCreated() override;
    void OnUpdate() override;

private:
    void UpdateDisplay(float value);
    void UpdateText(float value);

    Ref<Text> text;
    Ref<Slider> slider;
    Subscription _textUpdate;
    Tween _changeTween;
    Promise<> _tweenPromise = Promise<>::Resolved();
    std::optional<Easing> _choosedEasing;
};

/// Plays particles while the TweenSliderFloat of the same object moves.
class ParticlesForTweenSlider : public Component {
    COMPONENT(ParticlesForTweenSlider, Component)
public:
    float MIN_DISTANCE = 0.01f;

    void OnCreated() override;
    void OnUpdate() override;

private:
    Ref<ParticleSystem> particles;
    Ref<TweenSliderFloat> _slider;
};
