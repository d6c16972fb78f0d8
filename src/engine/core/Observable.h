#pragma once

#include "engine/core/Event.h"

/// A value that can be followed. A subscriber hears the present value at once and then each change; setting
/// an equal value is silent, unless it is sent by force. When a subscriber answers a change with another one,
/// that one is told as soon as everybody has heard of the first.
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
    /// Tells everybody the present value again.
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
    /// Leaves out the present value.
    template <class F>
    Subscription SubscribeChanges(Counted* owner, F&& action) {
        return _ended ? Subscription() : _changed.Add(owner, std::forward<F>(action));
    }

    /// No changes and no deliveries from here on.
    void End() {
        _ended = true;
        _changed.RemoveAll();
    }

private:
    T _value{};
    Event<const T&> _changed;
    bool _ended = false;
};
