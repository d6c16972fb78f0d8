#pragma once

#include "engine/core/Counted.h"

#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

/// One listener of an event, a value or a stream. Ends with its owner, with any object it is tied to, or by
/// its Subscription; once ended it is never called again, also not by a delivery that is under way.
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

/// The handle of a subscription. Dropping it changes nothing; End stops the calls at once.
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

    /// Also ends when this object does.
    Subscription& Tie(OwnerRef object) {
        if (_listener) _listener->tied[_listener->tied[0].WasSet() ? 1 : 0] = static_cast<Counted*>(object);
        return *this;
    }

private:
    std::shared_ptr<ListenerBase> _listener;
};

/// A plain event. Listeners are called in the order they were added; while it is raised they may end
/// themselves, add others (called from the next time on) or destroy the event's own object. What a listener
/// throws goes to the one who raised it.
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
    /// For member functions: button->Clicked.Add(this, &MyWindow::OnClick).
    template <class T, class R, class Base>
    Subscription Add(T* owner, R (Base::*method)(Args...)) {
        return Add(static_cast<Counted*>(owner),
                   [owner, method](Args... args) { (owner->*method)(args...); });
    }

    /// Adds a listener and calls it, and only it, now.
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

    void Raise(Args... args) const {
        if (!_listeners) return;
        const std::shared_ptr<Listeners> all = _listeners; // the event itself may go while it is raised
        const Depth depth{*all};
        all->Call(all->list.size(), nullptr, args...);
    }
    /// When a listener raises it again, that time waits until everybody has heard of this one. What a
    /// listener throws is thrown on when all have heard everything.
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

        /// The first so many: whoever came later isn't meant. The first failure is kept in `failure`; without
        /// one, it keeps the rest from being called.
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
            std::vector<std::shared_ptr<Listener>> ended; // destroyed last, as that may add listeners
            std::erase_if(list, [&](const auto& listener) {
                if (listener->Alive()) return false;
                ended.push_back(listener);
                return true;
            });
        }
        /// Some values live as long as the program and hardly ever change: what was subscribed by many
        /// windows, one after another, must not pile up there.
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
