/*
 * Switches a value on each press, reports it to the listener, and fades between two handles while
 * the slider moves. `Init` and presses all go through `Set`, so they have the same effects.
 */
#include "ui/framework/controls/buttons/SettingsToggler.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

COMPONENT_FIELDS(SettingsToggler, FIELD(_captionText).Optional(), FIELD(_onOffText).Optional(),
                 FIELD(handlerOn), FIELD(handlerOff), FIELD(_slider).Optional());

void SettingsToggler::Init(const std::string& caption, bool value, ValueChanged onValueChanged) {
    if (_captionText) _captionText->Set(caption);
    Init(value, std::move(onValueChanged));
}

void SettingsToggler::Init(bool value, ValueChanged onValueChanged) {
    _valueChanged = std::move(onValueChanged);
    Set(value);
}

void SettingsToggler::Set(bool value) {
    _value = value;
    if (_valueChanged) _valueChanged(value);
    _tween.Kill();
    // Jumps to the opposite end first, so the movement is complete even if the last one was cut
    // short. Switching on shows 0 and then runs to 1.
    Show(value ? 0 : 1);
    _tween = Tween::Value(this, value ? 0.f : 1.f, value ? 1.f : 0.f, FADE_DURATION,
                          [this](float progress) { Show(progress); });
    if (_onOffText) _onOffText->Set(Game::Localize(value ? "tg_on" : "tg_off"));
}

void SettingsToggler::Show(float progress) {
    if (_slider) _slider->SetValue(progress);
    // The two alphas add up to 1: at a progress of 0.25, they are 0.25 and 0.75.
    if (handlerOn) Utils::SetTreeAlpha(handlerOn, progress);
    if (handlerOff) Utils::SetTreeAlpha(handlerOff, 1 - progress);
}
