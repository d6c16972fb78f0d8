/*
 * Moves a bar's displayed value towards its real value. Setting RealValue calls UpdateDisplay,
 * whose tween writes DisplayValue frame by frame, and the listeners of DisplayValue pass it on to
 * the slider and the text. These links exist only after OnCreated. The particle component reads
 * both values each frame and emits while they are apart.
 */
#include "ui/framework/controls/effects/TweenSliderFloat.h"

#include "core/Utils.h"
#include "engine/core/Log.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/scene/Object.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

#include <cmath>
#include <cstdio>

COMPONENT_FIELDS(TweenSliderFloat, FIELD(text).Optional(), FIELD(TIME_DISPLAY_UPDATE), FIELD(TextAsPercent));
COMPONENT_FIELDS(ParticlesForTweenSlider, FIELD(particles), FIELD(MIN_DISTANCE));

/// If the bar gets a new target within this share of a movement's time, the next movement starts fast by
/// default.
static constexpr float EarlyShare = 0.3f;

void TweenSliderFloat::OnCreated() {
    slider = Get<Slider>();
    if (slider) {
        DisplayValue.Subscribe(this, [this](float value) {
            if (slider) slider->SetValue(value);
        });
    } else {
        LogError(Owner()->Name() + " has no slider for ValueSlider component");
    }
    RealValue.Subscribe(this, [this](float value) { UpdateDisplay(value); });
    SetupText(text);
}

void TweenSliderFloat::SetupValues(float min, float max) {
    // Limits may be set before OnCreated has found the slider, so it is looked up here too.
    if (!slider) slider = Get<Slider>();
    if (slider) slider->SetLimits(min, max);
}

void TweenSliderFloat::SetupText(Text* textMesh) {
    _textUpdate.End();
    text = textMesh;
    if (!text) return;
    _textUpdate = DisplayValue.Subscribe(this, [this](float value) { UpdateText(value); });
    _textUpdate.Tie(textMesh);
}

void TweenSliderFloat::Set(float value, bool instant) {
    if (!instant) {
        IsMoving = DisplayValue != value;
        RealValue = value;
        return;
    }
    // This may start a tween through UpdateDisplay, so the tween is killed only afterwards. In the
    // reverse order the bar would still glide.
    RealValue = value;
    _changeTween.Kill();
    _tweenPromise.ResolveOnce();
    DisplayValue = value;
    if (!slider) slider = Get<Slider>();
    // Until the bar is first active, no listener passes the displayed value on to the slider.
    if (slider) slider->SetValue(value);
}

void TweenSliderFloat::UpdateDisplay(float value) {
    _tweenPromise.ResolveOnce();
    // Must be read before the tween is killed. With a time of 1 s, a new target after 0.2 s gives
    // OutCubic, which keeps the bar from slowing down again, and one after 0.5 s gives InOutCubic.
    const bool redirectedEarly =
        _changeTween.Active() && _changeTween.Elapsed() <= TIME_DISPLAY_UPDATE * EarlyShare;
    _changeTween.Kill();
    if (DisplayValue == value) return;
    // The tween's end handler holds its own copy, so it resolves the promise of its own movement
    // even if the member has been replaced since.
    const Promise<> end = _tweenPromise = Promise<>::Pending();
    const Easing usual = redirectedEarly ? Easing::OutCubic : Easing::InOutCubic;
    _changeTween = Tween::Value(this, DisplayValue.Get(), value, TIME_DISPLAY_UPDATE,
                                [this](float v) { DisplayValue = v; })
                       .Ease(_choosedEasing.value_or(usual))
                       .OnEnd(this, [end] { end.ResolveOnce(); });
}

void TweenSliderFloat::UpdateText(float value) {
    if (!text) return;
    // 0.754 is written as 75 per cent here, and as "0.75" below.
    if (TextAsPercent) return text->Set(Utils::Localize("percent", std::to_string(std::lround(value * 100))));
    char written[32];
    std::snprintf(written, sizeof written, "%.2f", static_cast<double>(value));
    text->Set(written);
}

void TweenSliderFloat::OnUpdate() {
    // Compared anew each frame, so the flag also follows a RealValue that was assigned without
    // Set.
    IsMoving = DisplayValue != RealValue.Get();
}

void ParticlesForTweenSlider::OnCreated() {
    _slider = Get<TweenSliderFloat>();
    if (!particles) return;
    particles->Owner()->SetActive(true);
    particles->Stop();
    particles->Clear();
}

void ParticlesForTweenSlider::OnUpdate() {
    if (!particles || !_slider) return;
    // The distance is in the slider's own units, so emission stops shortly before the bar arrives.
    const bool glides = std::abs(_slider->DisplayValue - _slider->RealValue) > MIN_DISTANCE;
    if (glides && !particles->Emitting())
        particles->Play();
    else if (!glides && particles->Emitting())
        particles->Stop();
}
