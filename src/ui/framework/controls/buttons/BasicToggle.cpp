/*
 * Keeps an on/off value and shows the graphic that belongs to it; clicks and the start both go
 * through `SetValue`.
 */
#include "ui/framework/controls/buttons/BasicToggle.h"

#include "engine/ui/Text.h"

COMPONENT_FIELDS(BasicToggle, FIELD(_isOn), FIELD(_addListenerOnStart), FIELD(_graphicOn).Optional(),
                 FIELD(_graphicOff).Optional(), FIELD(_text).Optional());

void BasicToggle::OnStart() {
    if (_addListenerOnStart) onClick().Add(this, [this] { SetValue(!_isOn); });
    // This shows the stored value and also raises `OnValueChanged`, which `SetValue` does even if
    // the value stays the same.
    SetValue(_isOn);
}

void BasicToggle::SetValue(bool value) {
    _isOn = value;
    if (_graphicOn) _graphicOn->SetActive(value);
    if (_graphicOff) _graphicOff->SetActive(!value);
    OnValueChanged.Raise(value);
}

std::string BasicToggle::GetText() const {
    return _text ? _text->Get() : "";
}

void BasicToggle::SetText(const std::string& value) {
    if (_text) _text->Set(value);
}
