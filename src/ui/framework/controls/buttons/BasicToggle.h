#pragma once

#include "ui/framework/controls/buttons/BasicButton.h"

class Text;

/// A button that is switched on or off.
class BasicToggle : public BasicButton {
    COMPONENT(BasicToggle, BasicButton)
public:
    /// Raised by each call of `SetValue`, even if the value stays the same, and once when the toggle starts.
    Event<bool> OnValueChanged;
    bool IsOn() const { return _isOn; }
    void SetValue(bool value);
    std::string GetText() const;
    void SetText(const std::string& value);

    void OnStart() override;

private:
    bool _isOn = false;
    /// True if a click switches the toggle by itself.
    bool _addListenerOnStart = true;
    Ref<Object> _graphicOn;
    Ref<Object> _graphicOff;
    Ref<Text> _text;
};
