#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"
#include "engine/ui/PointerHandlers.h"

#include <functional>
#include <string>

class Slider;
class Text;

/// A switch with a sliding handle and the word "On" or "Off" beside it. It changes when the finger touches
/// it, not when the finger is lifted.
class SettingsToggler : public Component, public PressHandler {
    COMPONENT(SettingsToggler, Component)
public:
    static constexpr float FADE_DURATION = 0.2f;
    using ValueChanged = std::function<void(bool)>;

    /// Sets the caption, the value and the listener. The listener is called at once, and again at each call
    /// of `Set`.
    void Init(const std::string& caption, bool value, ValueChanged onValueChanged);
    void Init(bool value, ValueChanged onValueChanged);
    void Set(bool value);
    bool Value() const { return _value; }
    /// Changes the value without calling the listener or moving the handle.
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
