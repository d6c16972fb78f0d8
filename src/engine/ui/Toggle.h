#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

/// On or off, changed by a click.
class Toggle final : public Component, public ClickHandler {
    COMPONENT(Toggle, Component)

public:
    bool IsOn() const { return _isOn; }
    /// Told when it changes.
    void Set(bool on);
    void SetSilently(bool on);
    Event<bool> Changed;

    void OnEnabled() override { SetSilently(_isOn); }
    void OnPointerClick(const PointerEvent&) override;

private:
    bool _isOn = false;
    Ref<Object> _on; ///< shown in this state only
    Ref<Object> _off;
};
