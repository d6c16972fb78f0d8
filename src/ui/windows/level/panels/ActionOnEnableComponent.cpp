/*
 * Attaches an activation callback to an object, reusing the component if it is already there, so
 * that a later setup replaces the earlier action.
 */
#include "ui/windows/level/panels/ActionOnEnableComponent.h"

COMPONENT_FIELDS(ActionOnEnableComponent);

ActionOnEnableComponent* ActionOnEnableComponent::SetupOnEnable(Object* object, Action action) {
    auto* component = object->GetOrAdd<ActionOnEnableComponent>();
    component->SetOnEnable(std::move(action));
    return component;
}
