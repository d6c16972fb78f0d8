/*
 * Mirrors an on/off state in up to two objects, either of which may be absent; a click flips the
 * state through Set if the canvas group allows it.
 */
#include "engine/ui/Toggle.h"

#include "engine/scene/Object.h"
#include "engine/ui/CanvasGroup.h"

COMPONENT_FIELDS(Toggle, KEY("isOn", _isOn), KEY("on", _on).Optional(), KEY("off", _off).Optional());

void Toggle::Set(bool on) {
    if (on == _isOn) return;
    // Comes before the event, so listeners already find the new state.
    SetSilently(on);
    Changed.Raise(on);
}

void Toggle::SetSilently(bool on) {
    _isOn = on;
    if (_on) _on->SetActive(on);
    if (_off) _off->SetActive(!on);
}

void Toggle::OnPointerClick(const PointerEvent&) {
    if (CanvasGroup::Interactable(Owner())) Set(!_isOn);
}
