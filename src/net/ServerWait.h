#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"
#include "net/QueryErrors.h"

/// Locks the input and turns the spinner while a press waits for the server: for fifteen seconds at most,
/// which all requests behind one press share. Then the input is free, and callers that still wait are told
/// that there is no connection. Their requests go on.
///
/// Time in which the player can do something, such as closing a window, doesn't count.
class ServerWait {
public:
    /// A request's own time-out comes just before, and knows better what is to be done.
    static constexpr float Longest = 15.5f;

    /// Until this has ended, however many requests it takes.
    template <class T>
    static Promise<T> For(Promise<T> asked) {
        if (!asked.IsPending()) return asked;
        if (IsTimeUp()) return Promise<T>::Rejected(NoInternetException());
        const auto wait = std::make_shared<ServerWait>();
        asked.EitherWay().Then(nullptr, [wait] { wait->End(); });
        return wait->Limit(asked, NoInternetException());
    }

    ServerWait();
    ServerWait(const ServerWait&) = delete;
    ~ServerWait() { End(); }
    /// What was waited for is there.
    void End();
    /// Ends like what was asked, or fails with `late` when the time is up before this wait has ended.
    template <class T>
    Promise<T> Limit(const Promise<T>& asked, Failure late) const {
        const auto told = Promise<T>::Pending();
        const Settler<T> answer(told);
        asked.Then(
            nullptr, [answer](const auto&... value) { answer->ResolveOnce(value...); },
            [answer](const Failure& why) {
                if (!answer->IsPending()) why.Throw(); // a fault is still one
                answer->Reject(why);
            });
        _timeIsUp.Then(nullptr, [told, late] { told.RejectOnce(late); });
        return told;
    }

    /// Raised before those are told who have waited. From then on nobody waits, until the player has had the
    /// input again.
    static inline Event<> TimeIsUp;
    static bool IsTimeUp();

    /// What nobody waits for doesn't go before what somebody does.
    static bool IsOn();

    /// After something has covered it.
    static void ShowSpinner();

    static void Tick();
    static void Reset();

private:
    const Promise<> _timeIsUp = Promise<>::Pending();
};
