#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"

#include <functional>

/// A stream calls a function again and again. It ends with its owner, or by its `Subscription`. It goes on
/// while the owner is inactive.
class Streams {
public:
    /// Calls `action` once a frame, beginning with the next frame.
    static Subscription EveryFrame(OwnerRef owner, std::function<void()> action);
    /// Calls `action` every `seconds` of scaled time, for the first time after one such period. It is called
    /// at most once a frame, even if the period is shorter.
    static Subscription Interval(double seconds, OwnerRef owner, std::function<void()> action);
    /// Calls `action` at once, and then every `seconds` as `Interval` does.
    static Subscription NowAndInterval(double seconds, OwnerRef owner, std::function<void()> action);
    /// Checks `condition` once a frame. The first time it is true, ends the stream and calls `action`.
    static Subscription OnceWhenTrue(OwnerRef owner, std::function<bool()> condition,
                                     std::function<void()> action);

    /// Resolved in the n-th frame after this one; resolved already if `n` is below 1.
    static Promise<> NextFrame(int n = 1);

    static void TickFrames();
    static void TickIntervals();
    static void Reset();
};
