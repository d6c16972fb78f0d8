#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

#include <vector>

/// Tells interface objects what the pointer does to them. There is one, in the main canvas; while there is
/// none, or it is disabled, nothing of the interface hears of touches.
class EventSystem final : public Component {
    COMPONENT(EventSystem, Component)

public:
    /// The active one, or null.
    static EventSystem* Current();

    bool Dragging() const { return _event.dragging; }
    /// Whoever hears typed text now.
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
    std::vector<Ref<Object>> _entered; ///< from the front object up to the root
    Ref<Component> _selected;
};
