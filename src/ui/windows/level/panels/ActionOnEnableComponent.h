/*
 * Holds one callback and passes it the owning object at each activation, until destruction clears
 * it.
 */
#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/ClassInfo.h"
#include "engine/scene/Object.h"

/// Calls a function each time its object is activated.
class ActionOnEnableComponent final : public Component {
    COMPONENT(ActionOnEnableComponent, Component)

public:
    using Action = Callback<void(Object*)>;

    static ActionOnEnableComponent* SetupOnEnable(Object* object, Action action);
    void SetOnEnable(Action action) { _onEnable = std::move(action); }
    Object* Target() const { return Owner(); }

    void OnEnabled() override { _onEnable(Target()); }
    // Clearing the action lets go of whatever its captures hold, without waiting for the component
    // itself to be freed.
    void OnDestroyed() override { _onEnable = nullptr; }

private:
    Action _onEnable;
};
