#pragma once

#include "engine/core/Event.h"

/// A value whose changes others can subscribe to. `Subscribe` calls the subscriber at once with the present
/// value, and then after each change. `Set` with an equal value calls nobody.
template <class T>
class Observable {
public:
    Observable() = default;
    explicit Observable(T value)
        : _value(std::move(value)) {}

    const T& Get() const { return _value; }
    operator const T&() const { return _value; }

    void Set(T value) {
        if (value == _value) return;
        SetAndSend(std::move(value));
    }
    void SetAndSend(T value) {
        if (_ended) return;
        _value = std::move(value);
        Send();
    }
    /// Calls all subscribers with the present value.
    void Send() { _changed.RaiseInTurn(_value); }
    Observable& operator=(T value) {
        Set(std::move(value));
        return *this;
    }

    template <class F>
    Subscription Subscribe(Counted* owner, F&& action) {
        if (_ended) return {};
        const T value = _value;
        return _changed.AddAndCall(owner, std::forward<F>(action), value);
    }
    /// Subscribes without calling `action` at once.
    template <class F>
    Subscription SubscribeChanges(Counted* owner, F&& action) {
        return _ended ? Subscription() : _changed.Add(owner, std::forward<F>(action));
    }

    /// Ends all subscriptions. Later calls can neither change the value nor subscribe.
    void End() {
        _ended = true;
        _changed.RemoveAll();
    }

private:
    T _value{};
    Event<const T&> _changed;
    bool _ended = false;
};
