#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"
#include "net/QueryErrors.h"

/// Locks the input while the player waits for the server. Successive waits share about fifteen seconds, until
/// the player has had the input back for a moment. When the time is over, the lock ends, and callers that
/// still wait get an error as if there were no connection.
class ServerWait {
public:
    /// In seconds. This is a little longer than the usual time-out of a single request, so that the time-out
    /// comes first.
    static constexpr float Longest = 15.5f;

    /// Locks the input until `asked` is settled or the time is up. The returned promise is settled like
    /// `asked`, or rejected with a NoInternetException when the time is up.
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
    /// Ends this wait. The last ServerWait that ends releases the lock on the player's input, and hides the
    /// spinner.
    void End();
    /// Returns a promise that is settled like `asked`, or rejected with `late` if the time runs out during
    /// this wait.
    template <class T>
    Promise<T> Limit(const Promise<T>& asked, Failure late) const {
        const auto told = Promise<T>::Pending();
        const Settler<T> answer(told);
        asked.Then(
            nullptr, [answer](const auto&... value) { answer->ResolveOnce(value...); },
            [answer](const Failure& why) {
                // The caller no longer waits, but an unexpected error must still be reported.
                if (!answer->IsPending()) why.Throw();
                answer->Reject(why);
            });
        _timeIsUp.Then(nullptr, [told, late] { told.RejectOnce(late); });
        return told;
    }

    /// Raised when the player has waited for `Longest` seconds.
    static inline Event<> TimeIsUp;
    /// True after `TimeIsUp`, until the player has had the input back for a moment. New waits fail at once
    /// meanwhile.
    static bool IsTimeUp();

    /// True while the player waits for the server. Requests that aren't urgent should be sent later.
    static bool IsOn();

    /// Does nothing unless the player waits for the server.
    static void ShowSpinner();

    static void Tick();
    static void Reset();

private:
    const Promise<> _timeIsUp = Promise<>::Pending();
};
