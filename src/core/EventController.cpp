/*
 * Keeps the listeners in one list and passes each event to those registered for its exact type, at
 * once or from a queue that `OnUpdate` empties. Removing a listener just marks it as ended;
 * `ListenersOf` skips such entries, and the next `Add` erases them. Delivery works on a copy of
 * the matching entries, so listeners may add or remove others while an event is under way.
 */
#include "core/EventController.h"

#include "engine/core/TypeName.h"
#include "engine/time/Clock.h"

COMPONENT_FIELDS(EventController);

EventController::Listener* EventController::Find(const Counted* owner, std::type_index type,
                                                 const MethodName& method) {
    for (const auto& listener : ListenersOf(type))
        if (listener->owner.Get() == owner && listener->method == method) return listener.get();
    return nullptr;
}

std::vector<std::shared_ptr<EventController::Listener>> EventController::ListenersOf(std::type_index type) {
    std::vector<std::shared_ptr<Listener>> found;
    if (Instance())
        for (const auto& listener : Instance()->_listeners)
            if (listener->type == type && listener->Alive()) found.push_back(listener);
    return found;
}

void EventController::Add(std::shared_ptr<Listener> listener, bool once) {
    // A repeated listener leaves the first entry as it was, including its `once`.
    if (Find(listener->owner, listener->type, listener->method)) return;
    std::erase_if(_listeners, [](const auto& old) { return !old->Alive(); });
    listener->once = once;
    _listeners.push_back(std::move(listener));
}

void EventController::RemoveAll() {
    if (!Instance()) return;
    for (const auto& listener : Instance()->_listeners) listener->ended = true;
}

void EventController::TriggerEvent(const Event& event) {
    // `Event` has a virtual destructor, so `typeid` gives the type of the actual object. It equals
    // the listener's `T`, which the cast in `Wrap` depends on.
    const auto listeners = ListenersOf(typeid(event));
    if (listeners.empty() && LogNoListeners)
        LogWarning("Event: " + TypeName(typeid(event)) + " has no listeners");
    for (const auto& listener : listeners) {
        // A listener called earlier in this loop may have ended this one or destroyed its owner.
        if (!listener->Alive()) continue;
        // Keeps the owner alive until its method returns, even if that method gives up the last
        // other reference.
        const Keep<Counted> owner(listener->owner.Get());
        listener->action(event);
    }
    // Removes the listeners that wanted only one event.
    for (const auto& listener : listeners) listener->ended |= listener->once;
}

bool EventController::Queue(std::unique_ptr<Event> event) {
    const Event& queued = *event;
    // Checked now and again on delivery: a listener added after this call but before `OnUpdate`
    // still gets the event, if another let it into the queue.
    if (ListenersOf(typeid(queued)).empty()) {
        if (LogNoListeners)
            LogWarning("EventManager: QueueEvent failed due to no listeners for event: " +
                       TypeName(typeid(queued)));
        return false;
    }
    _eventQueue.push_back(std::move(event));
    return true;
}

void EventController::OnUpdate() {
    // `spent` grows by `DeltaTime` per event, not by measured time. With a limit of 0.05 and a
    // `DeltaTime` of 0.02, three events are delivered, as the fourth would start at 0.06. The
    // first always passes a limit of 0. Without a limit, events that listeners queue meanwhile are
    // delivered in the same call.
    for (float spent = 0; !_eventQueue.empty() && (!LimitQueueProcesing || spent <= QueueProcessTime);
         spent += Clock::DeltaTime()) {
        // Leaves the queue before delivery, so the event survives if a listener clears the queue,
        // and isn't repeated if one throws.
        const std::unique_ptr<Event> event = std::move(_eventQueue.front());
        _eventQueue.pop_front();
        TriggerEvent(*event);
    }
}

void EventController::OnApplicationQuit() {
    // Events still queued are dropped without delivery.
    RemoveAll();
    _eventQueue.clear();
}
