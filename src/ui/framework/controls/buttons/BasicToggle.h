#pragma once

#include "ui/framework/controls/buttons/BasicButton.h"

class Text;

/// A button that is on or off.
class BasicToggle : public BasicButton {
    COMPONENT(BasicToggle, BasicButton)
public:
    /// Told of every setting, changed or not, and once when the toggle starts.
    Event<bool> OnValueChanged;
    bool IsOn() const { return _isOn; }
    void SetValue(bool value);
    std::string GetText() const;
    void SetText(const std::string& value);

    void OnStart() override;

private:
    bool _isOn = false;
    bool _addListenerOnStart = true; ///< clicks turn it
    Ref<Object> _graphicOn;
    Ref<Object> _graphicOff;
    Ref<Text> _text;
};
