#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

#include <vector>

/// Tells interface objects what the pointer does to them, by the handler classes in PointerHandlers.h.
/// Without an enabled EventSystem, these objects get no touches.
class EventSystem final : public Component {
    COMPONENT(EventSystem, Component)

public:
    /// The enabled EventSystem; null if there is none.
    static EventSystem* Current();

    bool Dragging() const { return _event.dragging; }
    /// The component that gets typed text now, such as an InputField.
    Component* Selected() const { return _selected; }
    void Select(Component* component) { _selected = component; }

    void OnEnabled() override;
    void OnDisabled() override;
    static void RunStep();
    static void EndFrame();

private:
    void Step();
    void Press();
    void Move();
    void Release();
    void Cancel();
    void Look();
    void Cross(Object* under);
    void BeginDrag();
    bool Catches(Object* under);
    void EndPress();

    PointerEvent _event;
    Ref<Object> _press;
    Ref<Object> _click;
    Ref<Object> _drag;
    /// The front object under the pressed pointer, then its parents up to the root.
    std::vector<Ref<Object>> _entered;
    Ref<Component> _selected;
};
