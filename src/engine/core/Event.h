#pragma once

#include "engine/core/Counted.h"

#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

/// Base class of listeners. A listener ends when it is removed, or when its owner or an object that it is
/// tied to ends.
struct ListenerBase {
    ListenerBase();
    ListenerBase(const ListenerBase&) = delete;
    ~ListenerBase();

    Ref<Counted> owner;
    Ref<Counted> tied[2];
    bool owned = false;
    bool ended = false;

    bool Alive() const {
        return !ended && (!owned || owner) && (!tied[0].WasSet() || tied[0]) &&
               (!tied[1].WasSet() || tied[1]);
    }
};

/// The handle of a subscription. Destroying the handle doesn't end the subscription; `End` does, at once.
class Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::shared_ptr<ListenerBase> listener)
        : _listener(std::move(listener)) {}

    void End() {
        if (_listener) _listener->ended = true;
        _listener.reset();
    }
    bool Active() const { return _listener && _listener->Alive(); }

    /// Also ends the subscription when `object` ends. A subscription can be tied to at most two objects
    /// besides its owner.
    Subscription& Tie(OwnerRef object) {
        if (_listener) _listener->tied[_listener->tied[0].WasSet() ? 1 : 0] = static_cast<Counted*>(object);
        return *this;
    }

private:
    std::shared_ptr<ListenerBase> _listener;
};

/// An event with listeners, which are called in the order in which they were added. While they are called, a
/// listener may end itself, add others (which are called from the next time on), or destroy the object that
/// the event belongs to.
template <class... Args>
class Event {
public:
    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;

    template <class F>
    Subscription Add(Counted* owner, F&& action) {
        auto listener = std::make_shared<Listener>();
        listener->owner = owner;
        listener->owned = true;
        return Add(std::move(listener), std::forward<F>(action));
    }
    template <Captureless F>
    Subscription Add(F&& action) {
        return Add(std::make_shared<Listener>(), std::forward<F>(action));
    }
    /// Adds a member function as a listener: button->Clicked.Add(this, &MyWindow::OnClick).
    template <class T, class R, class Base>
    Subscription Add(T* owner, R (Base::*method)(Args...)) {
        return Add(static_cast<Counted*>(owner),
                   [owner, method](Args... args) { (owner->*method)(args...); });
    }

    /// Adds a listener and calls it at once, but none of the other listeners.
    template <class F>
    Subscription AddAndCall(Counted* owner, F&& action, Args... args) {
        const Keep<Counted> keep(owner);
        const Subscription subscription = Add(owner, std::forward<F>(action));
        const std::shared_ptr<Listener> listener = _listeners->list.back();
        listener->action(args...);
        return subscription;
    }

    /// Ends every listener of this owner.
    void Remove(const Counted* owner) {
        if (!_listeners) return;
        for (auto& listener : _listeners->list)
            if (listener->owned && listener->owner.Get() == owner) listener->ended = true;
    }
    void RemoveAll() {
        if (!_listeners) return;
        for (auto& listener : _listeners->list) listener->ended = true;
    }

    bool HasListeners() const {
        if (_listeners)
            for (auto& listener : _listeners->list)
                if (listener->Alive()) return true;
        return false;
    }

    /// Calls all listeners. If one of them throws, the exception goes to the caller, and the remaining
    /// listeners aren't called.
    void Raise(Args... args) const {
        if (!_listeners) return;
        const std::shared_ptr<Listeners> all = _listeners; // keeps the list if a listener destroys the event
        const Depth depth{*all};
        all->Call(all->list.size(), nullptr, args...);
    }
    /// Calls all listeners. If a listener calls this function again, the second round begins only after all
    /// have been called for the first. If listeners throw, the first exception goes to the caller after all
    /// rounds are done.
    void RaiseInTurn(Args... args) const {
        if (!_listeners) return;
        const std::shared_ptr<Listeners> all = _listeners;
        const auto turn = [&all = *all, count = all->list.size(), args...](std::exception_ptr& failure) {
            all.Call(count, &failure, args...);
        };
        if (all->depth > 0) return all->waiting.push_back(turn);

        const Depth depth{*all};
        std::exception_ptr failure;
        turn(failure);
        for (std::size_t i = 0; i < all->waiting.size(); ++i) std::exchange(all->waiting[i], {})(failure);
        all->waiting.clear();
        if (failure) std::rethrow_exception(failure);
    }

private:
    struct Listener : ListenerBase {
        std::function<void(Args...)> action;
    };
    struct Listeners {
        std::vector<std::shared_ptr<Listener>> list;
        std::vector<std::function<void(std::exception_ptr&)>> waiting;
        int depth = 0;

        /// Calls the first `count` listeners; later ones were added after the event was raised. Stores the
        /// first exception in `failure` and goes on. If `failure` is null, an exception goes to the caller,
        /// and the remaining listeners aren't called.
        void Call(std::size_t count, std::exception_ptr* failure, const Args&... args) {
            for (std::size_t i = 0; i < count; ++i) {
                const std::shared_ptr<Listener> listener = list[i];
                if (!listener->Alive()) continue;
                const Keep<Counted> owner(listener->owner.Get());
                try {
                    listener->action(args...);
                } catch (...) {
                    if (!failure) throw;
                    if (!*failure) *failure = std::current_exception();
                }
            }
        }
        void Clean() {
            if (depth > 0) return;
            // The ended listeners are destroyed after the search, because their destructors may add new
            // listeners.
            std::vector<std::shared_ptr<Listener>> ended;
            std::erase_if(list, [&](const auto& listener) {
                if (listener->Alive()) return false;
                ended.push_back(listener);
                return true;
            });
        }
        /// Removes ended listeners before the list has to grow, because an event that is hardly ever raised
        /// would otherwise collect them.
        void MakeRoom() {
            if (list.size() < list.capacity()) return;
            Clean();
            if (list.size() > list.capacity() / 2) list.reserve(list.size() * 2);
        }
    };
    struct Depth {
        Listeners& listeners;
        explicit Depth(Listeners& l)
            : listeners(l) {
            ++l.depth;
        }
        ~Depth() {
            --listeners.depth;
            listeners.Clean();
        }
    };

    template <class F>
    Subscription Add(std::shared_ptr<Listener> listener, F&& action) {
        listener->action = std::forward<F>(action);
        if (!_listeners) _listeners = std::make_shared<Listeners>();
        _listeners->MakeRoom();
        _listeners->list.push_back(listener);
        return Subscription(std::move(listener));
    }

    std::shared_ptr<Listeners> _listeners;
};
