#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"
#include "engine/ui/PointerHandlers.h"

#include <functional>
#include <string>

class Slider;
class Text;

/// A switch with a handle that slides over, and "On" or "Off" written beside it. It turns on the press.
class SettingsToggler : public Component, public PressHandler {
    COMPONENT(SettingsToggler, Component)
public:
    static constexpr float FADE_DURATION = 0.2f;
    using ValueChanged = std::function<void(bool)>;

    /// The listener hears of every setting, also of this first one.
    void Init(const std::string& caption, bool value, ValueChanged onValueChanged);
    void Init(bool value, ValueChanged onValueChanged);
    void Set(bool value);
    bool Value() const { return _value; }
    /// Shows nothing and tells nobody.
    void SetValueSilently(bool value) { _value = value; }

    void OnPointerDown(const PointerEvent&) override { Set(!_value); }

private:
    void Show(float progress);

    Ref<Text> _captionText;
    Ref<Text> _onOffText;
    Ref<Object> handlerOn;
    Ref<Object> handlerOff;
    Ref<Slider> _slider;
    bool _value = false;
    ValueChanged _valueChanged;
    Tween _tween;
};
