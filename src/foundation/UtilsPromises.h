#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"
#include "engine/time/Tween.h"

#include <functional>

class Animator;
class Component;
class Object;
class Routine;

/// The functions of `Utils` that wait: for seconds, for frames, or for the end of an animation.
/// `SetMainContainer` sets the host, a component that runs the routines of this class.
class UtilsPromises {
public:
    /// Resolves a promise, unless it was settled before.
    static void ResolveOnce(const Promise<>& promise) { promise.ResolveOnce(); }
    template <class T>
    static void ResolveOnce(const Promise<T>& promise, std::type_identity_t<T> value) {
        promise.ResolveOnce(std::move(value));
    }
    template <class T>
    static void RejectOnce(const Promise<T>& promise, Failure error = {}) {
        promise.RejectOnce(std::move(error));
    }

    /// Resolved at once for 0 seconds. A longer wait counts scaled time, and needs an active host (see
    /// `SetMainContainer`).
    static Promise<> Wait(float seconds);
    /// Resolved after this many seconds, but never within this call. Abandoned if `link` ends before.
    static Promise<> Wait(float seconds, OwnerRef link, bool ignoreTimeScale = false);
    /// Resolved after this number of frames, or at once if `count` is below 1.
    static Promise<> NextFrame(int count = 1);

    static Subscription ForEachFrame(OwnerRef owner, std::function<void()> action);
    /// Calls the action every `period` seconds, for the first time after one period.
    static Subscription ForEachTime(float period, OwnerRef owner, std::function<void()> action);
    static Subscription ForEachSecond(OwnerRef owner, std::function<void()> action);

    static Promise<> ToPromise(const Tween& tween) { return tween.Ending(); }
    /// Plays a state of the animator. Resolved when the state was played once or was left, or at once if
    /// there is no such state.
    static Promise<> PlayAnimation(Animator* animator, const std::string& stateName);

    static void SetMainContainer(Component* host);
    static void StartRoutine(Routine routine);
};
