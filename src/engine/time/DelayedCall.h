#pragma once

#include "engine/time/Tween.h"

/// One call, some seconds from now. It comes in a tween update, never within the call that asks for it, also
/// with 0 seconds; equal delays come in the order they were made.
class DelayedCall {
public:
    DelayedCall() = default;

    /// Dropped silently when the owner ends first, or is gone already.
    template <class F>
    static DelayedCall Tied(OwnerRef owner, float seconds, F&& action) {
        if (!owner) return {};
        return DelayedCall(owner, seconds, TweenCallback(owner, std::forward<F>(action)));
    }
    /// Comes in any case; the owner stays in memory until then. For what must be done after a window is gone.
    template <class F>
    static DelayedCall Untied(OwnerRef owner, float seconds, F&& action) {
        return DelayedCall(nullptr, seconds, TweenCallback(owner, std::forward<F>(action)));
    }
    template <Captureless F>
    static DelayedCall Untied(float seconds, F action) {
        return DelayedCall(nullptr, seconds, TweenCallback(action));
    }
    /// Resolved after so many seconds; abandoned when the object it is tied to, if any, ends first.
    static Promise<> Wait(float seconds, OwnerRef tiedTo);
    static Promise<> UnscaledWait(float seconds, OwnerRef tiedTo);

    /// Counts the seconds also while the game's time is held.
    DelayedCall& Unscaled();
    DelayedCall& Tie(OwnerRef object);
    void Kill() { _tween.Kill(); }
    bool Active() const { return _tween.Active(); }

private:
    DelayedCall(OwnerRef tiedTo, float seconds, TweenCallback action);
    static DelayedCall Settling(const Promise<>& over, float seconds, OwnerRef tiedTo);
    Tween _tween;
};
