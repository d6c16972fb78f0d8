#pragma once

#include "engine/time/Tween.h"

/// Calls a function once, after a number of seconds. The call never comes before the next tween update, even
/// with 0 seconds. Functions that are due in the same frame are called in the order in which their
/// DelayedCalls were created.
class DelayedCall {
public:
    DelayedCall() = default;

    /// Calls `action` after this many seconds, unless `owner` is null or ends before.
    template <class F>
    static DelayedCall Tied(OwnerRef owner, float seconds, F&& action) {
        if (!owner) return {};
        return DelayedCall(owner, seconds, TweenCallback(owner, std::forward<F>(action)));
    }
    /// Calls `action` after this many seconds, even if `owner` has ended by then. The owner's memory stays
    /// until the call.
    template <class F>
    static DelayedCall Untied(OwnerRef owner, float seconds, F&& action) {
        return DelayedCall(nullptr, seconds, TweenCallback(owner, std::forward<F>(action)));
    }
    template <Captureless F>
    static DelayedCall Untied(float seconds, F action) {
        return DelayedCall(nullptr, seconds, TweenCallback(action));
    }
    /// Resolved after this many seconds. If `tiedTo` ends before, the promise is abandoned: coroutines that
    /// wait for it end there.
    static Promise<> Wait(float seconds, OwnerRef tiedTo);
    static Promise<> UnscaledWait(float seconds, OwnerRef tiedTo);

    /// Counts unscaled seconds, which also pass while the time scale is 0.
    DelayedCall& Unscaled();
    DelayedCall& Tie(OwnerRef object);
    void Kill() { _tween.Kill(); }
    bool Active() const { return _tween.Active(); }

private:
    DelayedCall(OwnerRef tiedTo, float seconds, TweenCallback action);
    static DelayedCall Settling(const Promise<>& over, float seconds, OwnerRef tiedTo);
    Tween _tween;
};
