#pragma once

#include "engine/core/Observable.h"
#include "engine/core/Promise.h"
#include "engine/scene/Component.h"
#include "engine/time/Tween.h"

#include <optional>

class ParticleSystem;
class Slider;
class Text;

/// A bar of progress that glides: the game sets the real value, and the shown one follows within a second.
class TweenSliderFloat : public Component {
    COMPONENT(TweenSliderFloat, Component)
public:
    float TIME_DISPLAY_UPDATE = 1;
    /// The text reads "75%", not "0.75".
    bool TextAsPercent = false;

    Observable<float> DisplayValue;
    Observable<float> RealValue;
    Observable<bool> IsMoving;

    void Set(float value, bool instant);
    void SetupValues(float min, float max);
    /// For every later glide.
    void SetEasing(Easing ease) { _choosedEasing = ease; }
    /// Another text to write the shown value to, or none.
    void SetupText(Text* textMesh);
    /// The end of the running glide, also when another one takes its place.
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

/// Beside a gliding bar: its particles play while it glides.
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
