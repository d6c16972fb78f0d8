#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"

#include <functional>

/// Things that happen again and again. Each ends with its owner, with what its Subscription is tied to, or by
/// its Subscription; inactive owners still hear them.
class Streams {
public:
    /// Once a frame, first in the frame after this one.
    static Subscription EveryFrame(OwnerRef owner, std::function<void()> action);
    /// Every so many seconds of scaled time, first after one period; at most once a frame.
    static Subscription Interval(double seconds, OwnerRef owner, std::function<void()> action);
    /// The same, and now.
    static Subscription NowAndInterval(double seconds, OwnerRef owner, std::function<void()> action);
    /// Asks once a frame; the action runs once, when the condition is first true.
    static Subscription OnceWhenTrue(OwnerRef owner, std::function<bool()> condition,
                                     std::function<void()> action);

    /// Resolved at the n-th tick of the frames after this one; at once for n below 1.
    static Promise<> NextFrame(int n = 1);

    static void TickFrames();
    static void TickIntervals();
    static void Reset();
};
