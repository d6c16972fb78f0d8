#pragma once

#include "foundation/Singleton.h"

#include <array>
#include <cstring>
#include <deque>
#include <typeindex>

/// The program's bus of typed events: whoever raises one knows nothing of those who listen.
///
///     EventController::AddListener(this, &BankPanel::OnAdsUpdated);
///     EventController::TriggerEvent(GameEvents::UserAdsUpdated());
///
/// A listener is a method of an object, and hears events of exactly the type that it takes. It counts once
/// however often it is added, and ends with its object.
class EventController : public Singleton<EventController> {
    COMPONENT(EventController, Component)
public:
    struct Event {
        virtual ~Event() = default;
    };
    template <class Owner, class T>
    using EventDelegate = void (Owner::*)(const T&);

    /// Warn when nobody listens.
    static inline bool LogNoListeners = false;
    /// Deliver queued events only until the frames' time that they took reaches QueueProcessTime.
    bool LimitQueueProcesing = false;
    float QueueProcessTime = 0;

    template <class Owner, class Base, class T>
    static void AddListener(Owner* owner, EventDelegate<Base, T> listener) {
        Create()->Add(Wrap(owner, listener), false);
    }
    /// Goes after its first call.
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

    /// Calls the listeners now, in the order they were added. What one of them throws ends the delivery.
    static void TriggerEvent(const Event& event);
    /// Delivered in the next update; false, and forgotten, when nobody listens.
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
