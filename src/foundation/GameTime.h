#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <functional>

/// The one clock of the game: whole seconds since 1970 as the server counts them. Every countdown, event and
/// timed item reads Now. It is worked out at most once a second, so that all who ask within one tick agree.
class GameTime {
public:
    static constexpr const char* SRV_NOW_KEY = "srv_tm";
    static constexpr int ONE_DAY_SECONDS = 86400;

    static std::int64_t Now();
    /// Seconds left until then; 0 for what is past.
    static std::int64_t Until(std::int64_t time) { return time > Now() ? time - Now() : 0; }
    /// The last time that a server told, also in an earlier run; 0 if none did.
    static std::int64_t ServerTime();
    /// Shows in Now from the next tick on. 0 is an answer without a time.
    static void UpdateFromServer(std::int64_t serverNow);
    static void MarkNotActual() { _isActual = false; }
    /// Starts the refresh, once in a run.
    static void Init();

    /// The one-second tick: it comes just when Now has moved on, so all countdowns change in the same frame.
    static Subscription EverySecond(Counted* owner, std::function<void()> action);
    static Subscription NowAndEverySecond(Counted* owner, std::function<void()> action);
    /// Calls every so many milliseconds, first after one interval.
    static Subscription Subscribe(Counted* owner, std::function<void()> callBack, std::int64_t interval);

    static void Reset();

private:
    static void Tick();

    static inline Event<> _second;
    static inline std::int64_t _serverDelta = 0;
    static inline std::int64_t _now = 0;
    static inline bool _isActual = false;
};
