#pragma once

#include "foundation/Singleton.h"

#include <array>
#include <cstring>
#include <deque>
#include <typeindex>

/// Delivers events of any type within the program. The code that raises an event needn't know who listens.
///
///     EventController::AddListener(this, &Money1Panel::OnAdsUpdated);
///     EventController::TriggerEvent(GameEvents::UserAdsUpdated());
///
/// A listener is a member function of an object. It gets only events whose type is exactly that of its
/// parameter. Adding it again has no effect, and it is removed when its object is destroyed.
class EventController : public Singleton<EventController> {
    COMPONENT(EventController, Component)
public:
    struct Event {
        virtual ~Event() = default;
    };
    template <class Owner, class T>
    using EventDelegate = void (Owner::*)(const T&);

    /// Logs a warning for each event that has no listener.
    static inline bool LogNoListeners = false;
    /// If true, a frame may deliver only some of the queued events: see `OnUpdate`.
    bool LimitQueueProcesing = false;
    float QueueProcessTime = 0;

    template <class Owner, class Base, class T>
    static void AddListener(Owner* owner, EventDelegate<Base, T> listener) {
        Create()->Add(Wrap(owner, listener), false);
    }
    /// Adds a listener that is removed after its first event.
    template <class Owner, class Base, class T>
    static void AddListenerOnce(Owner* owner, EventDelegate<Base, T> listener) {
        Create()->Add(Wrap(owner, listener), true);
    }
    template <class Owner, class Base, class T>
    static void RemoveListener(Owner* owner, EventDelegate<Base, T> listener) {
        if (Listener* known = Find(owner, typeid(T), Name(listener))) known->ended = true;
    }
    template <class Owner, class Base, class T>
    static bool HasListener(Owner* owner, EventDelegate<Base, T> listener) {
        return Find(owner, typeid(T), Name(listener));
    }
    static void RemoveAll();

    /// Calls all listeners of the event, in the order in which they were added. If one throws, the later ones
    /// aren't called.
    static void TriggerEvent(const Event& event);
    /// Queues the event until `OnUpdate` delivers it. If it has no listeners now, drops it and returns false.
    template <class T>
    bool QueueEvent(T event) {
        return Queue(std::make_unique<T>(std::move(event)));
    }

    void OnUpdate() override;
    void OnApplicationQuit() override;

private:
    using MethodName = std::array<char, 2 * sizeof(void*)>;
    struct Listener : ListenerBase {
        std::type_index type = typeid(void);
        MethodName method{};
        std::function<void(const Event&)> action;
        bool once = false;
    };

    template <class Owner, class T>
    static MethodName Name(EventDelegate<Owner, T> method) {
        MethodName name{};
        static_assert(sizeof(method) <= sizeof(name));
        std::memcpy(name.data(), &method, sizeof(method));
        return name;
    }
    template <class Owner, class Base, class T>
    static std::shared_ptr<Listener> Wrap(Owner* owner, EventDelegate<Base, T> method) {
        auto listener = std::make_shared<Listener>();
        listener->owner = owner;
        listener->owned = true;
        listener->type = typeid(T);
        listener->method = Name(method);
        listener->action = [owner, method](const Event& event) {
            (owner->*method)(static_cast<const T&>(event));
        };
        return listener;
    }
    static Listener* Find(const Counted* owner, std::type_index type, const MethodName& method);
    static std::vector<std::shared_ptr<Listener>> ListenersOf(std::type_index type);

    void Add(std::shared_ptr<Listener> listener, bool once);
    bool Queue(std::unique_ptr<Event> event);

    std::vector<std::shared_ptr<Listener>> _listeners;
    std::deque<std::unique_ptr<Event>> _eventQueue;
};
