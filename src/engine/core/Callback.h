#pragma once

#include "engine/core/Counted.h"

#include <concepts>
#include <functional>
#include <memory>

template <class Signature = void()>
class Callback;

/// A function to call later, together with the object that it belongs to. That owner stays in memory as long
/// as the callback does, even if it was destroyed meanwhile. A function that captures nothing needs no owner.
///
///     window->AddButton(kind, text, nullptr, {this, [this] { Retry(); }});
template <class R, class... Args>
class Callback<R(Args...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    template <Captureless F>
        requires std::is_invocable_r_v<R, F&, Args...>
    Callback(F action)
        : Callback(nullptr, action) {}
    template <class F>
        requires std::is_invocable_r_v<R, F&, Args...>
    Callback(Counted* owner, F&& action)
        : _call(std::make_shared<const Call>(owner, std::forward<F>(action))) {}
    template <class T, class Result, class Base>
    Callback(T* owner, Result (Base::*method)(Args...))
        : Callback(owner, [owner, method](Args... args) { return (owner->*method)(args...); }) {}

    explicit operator bool() const { return _call != nullptr; }
    /// Calls the function. An empty callback does nothing, or throws std::bad_function_call if it has to
    /// return a value.
    R operator()(Args... args) const {
        const auto call = _call; // keeps the function in memory if it replaces this callback
        if (call) return call->action(std::forward<Args>(args)...);
        if constexpr (!std::is_void_v<R>) throw std::bad_function_call();
    }

private:
    struct Call {
        Keep<Counted> owner;
        std::function<R(Args...)> action;
    };
    std::shared_ptr<const Call> _call;
};
