#pragma once

#include "engine/core/Promise.h"

#include <functional>
#include <utility>

/// Who answers a call that goes upwards.
enum class Upstairs {
    Model,  ///< the models, for the floors below them: always there, also while there is no player
    Screen, ///< `ui/`: there while the window system stands
    Flow,   ///< `flow/`: there while the root object stands
};
bool IsSomebodyThere(Upstairs who);

/// The one way to ask for something of a folder that may not be included: a request that wants the player's
/// uid, a model that wants a window or a fly-out, a window that wants a level started. Who asks declares the
/// call; who can do it answers, in its own source:
///
///     static inline ScreenCall<Promise<>(UserWheel*)> ShowWindow;                     // UserWheel.h
///
///     static const bool KNOWN = UserWheel::ShowWindow.Answer([](UserWheel* wheel) {   // WheelWindow.cpp
///         return AbstractWindow::WhenClosed(WheelWindow::Of(wheel));
///     });
///
/// With nobody there the call gives "nothing": a promise is resolved at once, a value is empty, false or 0.
template <Upstairs Who, class Signature>
class UpCall;

template <Upstairs Who, class R, class... Args>
class UpCall<Who, R(Args...)> {
public:
    constexpr UpCall() = default;
    UpCall(const UpCall&) = delete;

    bool Answer(R (*answer)(Args...)) {
        _answer = answer;
        return true;
    }
    bool IsAnswered() const { return _standIn || (_answer && IsSomebodyThere(Who)); }

    R operator()(Args... args) const {
        if (_standIn) return (*_standIn)(std::forward<Args>(args)...);
        if (IsAnswered()) return _answer(std::forward<Args>(args)...);
        if constexpr (!PromiseValue<R>::isPromise)
            return R();
        else if constexpr (std::is_void_v<typename R::Value>)
            return R::Resolved();
        else
            return R::Resolved(typename R::Value());
    }

    /// Answers in the place of whoever is upstairs, as long as it lives: for tests of those who ask.
    class StandIn {
    public:
        StandIn(UpCall& call, std::function<R(Args...)> answer)
            : _call(call)
            , _answer(std::move(answer))
            , _earlier(std::exchange(call._standIn, &_answer)) {}
        StandIn(const StandIn&) = delete;
        ~StandIn() { _call._standIn = _earlier; }

    private:
        UpCall& _call;
        std::function<R(Args...)> _answer;
        const std::function<R(Args...)>* _earlier;
    };
    [[nodiscard]] StandIn AnswerInstead(std::function<R(Args...)> answer) {
        return {*this, std::move(answer)};
    }

private:
    R (*_answer)(Args...) = nullptr;
    const std::function<R(Args...)>* _standIn = nullptr;
};

template <class Signature>
using ModelCall = UpCall<Upstairs::Model, Signature>;
template <class Signature>
using ScreenCall = UpCall<Upstairs::Screen, Signature>;
template <class Signature>
using FlowCall = UpCall<Upstairs::Flow, Signature>;
