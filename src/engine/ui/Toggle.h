#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

/// A switch that is on or off, and changes with a click.
class Toggle final : public Component, public ClickHandler {
    COMPONENT(Toggle, Component)

public:
    bool IsOn() const { return _isOn; }
    /// Switches on or off, and raises `Changed` if that is a change.
    void Set(bool on);
    void SetSilently(bool on);
    Event<bool> Changed;

    void OnEnabled() override { SetSilently(_isOn); }
    void OnPointerClick(const PointerEvent&) override;

private:
    bool _isOn = false;
    Ref<Object> _on; ///< shown only while the switch is on; `_off` only while it is off
    Ref<Object> _off;
};
