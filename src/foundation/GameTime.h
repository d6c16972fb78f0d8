#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <functional>

/// The game's clock: a Unix time stamp in seconds, set by the server's time. `Now` returns a stored time,
/// which is renewed every second.
class GameTime {
public:
    static constexpr const char* SRV_NOW_KEY = "srv_tm";
    static constexpr int ONE_DAY_SECONDS = 86400;

    static std::int64_t Now();
    /// The number of seconds until this time, or 0 if it has passed.
    static std::int64_t Until(std::int64_t time) { return time > Now() ? time - Now() : 0; }
    /// The server's time stamp that last set the clock, perhaps in an earlier run of the program; 0 if there
    /// was none.
    static std::int64_t ServerTime();
    /// Sets the clock by the server's time stamp; 0 changes nothing. `Now` follows at the next tick at the
    /// latest.
    static void UpdateFromServer(std::int64_t serverNow);
    /// Makes the next call of `Now` compute the time anew, without waiting for the tick.
    static void MarkNotActual() { _isActual = false; }
    /// Starts the tick of one second. Each further call would add another tick.
    static void Init();

    /// Calls the action every second. `Now` is up to date in these calls.
    static Subscription EverySecond(Counted* owner, std::function<void()> action);
    static Subscription NowAndEverySecond(Counted* owner, std::function<void()> action);
    /// Calls `callBack` every `interval` milliseconds, for the first time after one interval.
    static Subscription Subscribe(Counted* owner, std::function<void()> callBack, std::int64_t interval);

    static void Reset();

private:
    static void Tick();

    static inline Event<> _second;
    static inline std::int64_t _serverDelta = 0;
    static inline std::int64_t _now = 0;
    static inline bool _isActual = false;
};
