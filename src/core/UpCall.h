#pragma once

#include "engine/core/Promise.h"

#include <functional>
#include <utility>

/// Which part of the program answers an `UpCall`, and when it can.
enum class Upstairs {
    Model,  ///< such as `UserData`: can answer at any time
    Screen, ///< such as a window: can answer while `Game::Windows` exists
    Flow,   ///< code in the folder `flow/`: can answer while `Game::Instance` exists
};
bool IsSomebodyThere(Upstairs who);

/// A function that is declared in a lower folder and implemented in a higher one. So no source of the lower
/// folder has to include the higher folder. The source that implements the call registers the answer:
///
///     static inline ScreenCall<Promise<>()> ShowWindow;            // UserMarathonChests.h
///
///     const bool KNOWN = UserMarathonChests::ShowWindow.Answer(    // MarathonChestsWindow.cpp
///         [] { return AbstractWindow::WhenClosed(MarathonChestsWindow::Of()); });
///
/// If nobody answers, the call returns an empty result: a resolved promise, an empty value, false or 0.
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

    /// Replaces the registered answer for as long as this object exists. Tests of the calling code use it.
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
