#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"
#include "engine/time/Tween.h"

#include <functional>

class Animator;
class Component;
class Object;
class Routine;

/// The part of Utils that waits: seconds, frames, endings. Most of it runs on a host, the root object, and
/// stops with it.
class UtilsPromises {
public:
    /// For promises that more than one way may end: they do nothing once it has ended.
    static void ResolveOnce(const Promise<>& promise) { promise.ResolveOnce(); }
    template <class T>
    static void ResolveOnce(const Promise<T>& promise, std::type_identity_t<T> value) {
        promise.ResolveOnce(std::move(value));
    }
    template <class T>
    static void RejectOnce(const Promise<T>& promise, Failure error = {}) {
        promise.RejectOnce(std::move(error));
    }

    /// Seconds of game time. Resolved already for 0; never resolved while there is no active host.
    static Promise<> Wait(float seconds);
    /// Abandoned once the linked object is gone. With 0 seconds it still comes in a later step.
    static Promise<> Wait(float seconds, OwnerRef link, bool ignoreTimeScale = false);
    /// Resolved at the count-th frame after this one; already for a count below 1.
    static Promise<> NextFrame(int count = 1);

    static Subscription ForEachFrame(OwnerRef owner, std::function<void()> action);
    /// First after one period.
    static Subscription ForEachTime(float period, OwnerRef owner, std::function<void()> action);
    static Subscription ForEachSecond(OwnerRef owner, std::function<void()> action);

    /// Resolved on completion, rejected without an error when it is killed before. Its callbacks stay.
    static Promise<> ToPromise(const Tween& tween) { return tween.Ending(); }
    /// Plays a state and is over when it has run once, was left, or the animator is gone.
    static Promise<> PlayAnimation(Animator* animator, const std::string& stateName);

    static void SetMainContainer(Component* host);
    static void StartRoutine(Routine routine);
};
