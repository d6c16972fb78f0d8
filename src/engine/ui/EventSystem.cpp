/*
 * Turns the state of the pointer into calls to the handlers of interface objects. RunStep handles
 * the pointer's press, movement and end, while EndFrame looks once at what lies under it. Press
 * chooses separate receivers for the press, the click and the drag; Move, Release and Cancel then
 * work with these, whatever the pointer is over. Cross compares the objects under the pointer with
 * those before to report enter and exit.
 */
#include "engine/ui/EventSystem.h"

#include "engine/scene/Object.h"
#include "engine/scene/SceneLists.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Pointer.h"

#include <algorithm>

COMPONENT_FIELDS(EventSystem);

namespace {
Ref<EventSystem> current;

template <class Handler>
Object* NearestHearing(Object* object) {
    for (; object; object = object->Parent())
        for (const auto& component : object->Components())
            if (component->ActiveAndEnabled() && dynamic_cast<Handler*>(component.Get())) return object;
    return nullptr;
}

/// The nearest object with a handler that wants a drag in this direction; null if there is none.
Object* WantingDrag(Object* from, Vector2 way) {
    for (Object* object = from; object; object = object->Parent())
        for (const auto& component : object->Components())
            if (const auto* handler = dynamic_cast<DragHandler*>(component.Get());
                handler && component->ActiveAndEnabled() && handler->WantsDrag(way))
                return object;
    return nullptr;
}
} // namespace

EventSystem* EventSystem::Current() {
    return current;
}

void EventSystem::OnEnabled() {
    // The first system that is enabled stays the current one until it is disabled.
    if (!current) current = this;
}
void EventSystem::OnDisabled() {
    // Ends a running press first, so that its handlers still hear of the release.
    Cancel();
    if (current == this) current = nullptr;
}

void EventSystem::RunStep() {
    // Keeps the system alive during the step, since a handler may destroy it.
    const Keep<EventSystem> system(current.Get());
    if (system) system->Step();
}

void EventSystem::EndFrame() {
    const Keep<EventSystem> system(current.Get());
    if (system) system->Look();
}

void EventSystem::Step() {
    _event.position = Pointer::Position();
    _event.delta = _event.position - Pointer::PositionBefore();
    _event.time = Pointer::Time();
    if (Pointer::Pressed())
        Press();
    else if (Pointer::Released())
        Release();
    else if (Pointer::Cancelled())
        Cancel();
    else if (Pointer::Held())
        Move();
}

/// Finds once a frame what lies under the held pointer, because objects may move below a finger that rests.
/// Reports the mouse wheel, too.
void EventSystem::Look() {
    const float steps = Pointer::WheelSteps();
    if (!steps && !Pointer::Held()) return;
    Object* under = Pointer::FrontAt(_event.position);
    // In the frame of the press, Press has already reported the crossing.
    if (Pointer::Held() && !Pointer::Pressed()) Cross(under);
    if (!steps) return;
    Tell<WheelHandler>(NearestHearing<WheelHandler>(under), "OnWheel",
                       [&](WheelHandler& handler) { handler.OnWheel(_event, steps); });
}

void EventSystem::Press() {
    _event.pressPosition = _event.position;
    _event.dragging = _event.cancelled = false;
    Object* front = Pointer::FrontAt(_event.position);
    _press = NearestHearing<PressHandler>(front);
    _click = NearestHearing<ClickHandler>(front);
    // A press on a control that a CanvasGroup disables, such as one in a window that is still opening,
    // doesn't become a click, even if the control is enabled before the release.
    if (!CanvasGroup::Interactable(_click)) _click = nullptr;
    _drag = NearestHearing<DragHandler>(front);
    // Cleared before the handlers are told, so that one of them can select a component in response
    // to this press.
    _selected = nullptr;
    Cross(front);
    // A caught press gives no press or click, but `_drag` stays, so it can still become a drag.
    if (Catches(front)) _press = _click = nullptr;
    Tell<PressHandler>(_press, "OnPointerDown", [&](PressHandler& h) { h.OnPointerDown(_event); });
}

bool EventSystem::Catches(Object* under) {
    bool catches = false;
    // The handler is called on the left of `||`, so the objects further up are told even after one
    // has caught the press.
    const auto tell = [&](CatchHandler& handler) { catches = handler.OnPointerCatch(_event) || catches; };
    for (Object* object = under; object; object = object->Parent())
        Tell<CatchHandler>(object, "OnPointerCatch", tell);
    return catches;
}

void EventSystem::Move() {
    if (!_event.dragging && _drag && Pointer::HasMoved()) BeginDrag();
    if (_event.dragging && Pointer::Position() != Pointer::PositionBefore())
        Tell<DragHandler>(_drag, "OnDrag", [&](DragHandler& h) { h.OnDrag(_event); });
}

// Starts the drag and gives it to the nearest object that wants its direction. If a list that
// scrolls sideways lies in one that scrolls up and down, a move by (2, 20) can so go to the outer
// list. If none wants it, the nearest drag handler from Press keeps it.
void EventSystem::BeginDrag() {
    _event.dragging = true;
    // A press that became a drag doesn't click any more, even if it ends on the same object.
    _click = nullptr;
    const Vector2 way = _event.position - _event.pressPosition;
    if (Object* wanting = WantingDrag(_drag, way)) _drag = wanting;
    Tell<DragHandler>(_drag, "OnDragBegin", [&](DragHandler& h) { h.OnDragBegin(_event); });
    // An object that gets both the press and the drag keeps its press until the release. Another
    // pressed object is let go now, and clearing `_press` prevents a second OnPointerUp.
    if (_press.Get() == _drag.Get()) return;
    Tell<PressHandler>(_press, "OnPointerUp", [&](PressHandler& h) { h.OnPointerUp(_event); });
    _press = nullptr;
}

void EventSystem::Release() {
    Object* front = Pointer::FrontAt(_event.position);
    Cross(front);
    const Ref<Object> clicked = NearestHearing<ClickHandler>(front);
    // Both objects are noted before EndPress, which clears `_click` and calls handlers that may
    // change or destroy objects. The click needs the press and the release to lead to the same
    // object.
    const Ref<Object> expected = _click;
    EndPress();
    if (clicked && clicked.Get() == expected.Get())
        Tell<ClickHandler>(clicked, "OnPointerClick", [&](ClickHandler& h) { h.OnPointerClick(_event); });
    // After the release, the pointer counts as being over nothing, so the entered objects get
    // their exit.
    Cross(nullptr);
    _event.dragging = false;
}

void EventSystem::Cancel() {
    // The object that was last under the pointer may have been destroyed since then.
    _event.under = _entered.empty() ? nullptr : _entered.front().Get();
    // Set before EndPress, so that the handlers can tell a cancelled press from a normal release.
    _event.cancelled = true;
    EndPress();
    Cross(nullptr);
    _event.dragging = false;
}

void EventSystem::EndPress() {
    // The members are emptied before their handlers run. If a handler disables the system, Cancel
    // comes here again and finds nothing to report twice.
    Tell<PressHandler>(std::exchange(_press, nullptr), "OnPointerUp",
                       [&](PressHandler& h) { h.OnPointerUp(_event); });
    const Ref<Object> dragged = std::exchange(_drag, nullptr);
    if (_event.dragging)
        Tell<DragHandler>(dragged, "OnDragEnd", [&](DragHandler& h) { h.OnDragEnd(_event); });
    _click = nullptr;
}

// Reports only the difference between the two chains. From button, panel, root to image, panel,
// root, the button gets an exit and the image an enter, while panel and root hear nothing.
void EventSystem::Cross(Object* under) {
    _event.under = under;
    std::vector<Ref<Object>> now;
    for (Object* object = under; object; object = object->Parent()) now.emplace_back(object);
    // `_entered` is replaced before the handlers run, so a nested call compares with the new
    // chain. The lists hold Refs, and the loops skip those that have become null.
    const std::vector<Ref<Object>> before = std::exchange(_entered, now);
    const auto has = [](const std::vector<Ref<Object>>& list, const Object* object) {
        return std::ranges::any_of(list, [=](const auto& one) { return one.Get() == object; });
    };
    for (Object* object : before)
        if (object && !has(now, object))
            Tell<CrossHandler>(object, "OnPointerExit", [&](CrossHandler& h) { h.OnPointerExit(_event); });
    for (Object* object : now)
        if (object && !has(before, object))
            Tell<CrossHandler>(object, "OnPointerEnter", [&](CrossHandler& h) { h.OnPointerEnter(_event); });
}
