#include "foundation/GameTime.h"

#include "engine/core/Failure.h"
#include "engine/core/Kind.h"
#include "engine/core/Log.h"
#include "engine/data/Preferences.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "engine/time/Streams.h"

#include <limits>

static const bool KNOWN = RegisterReset(&GameTime::Reset);
static constexpr std::int64_t LatestTime =
    253'402'300'799; // end of the year 9999; much larger times could overflow in sums

std::int64_t GameTime::Now() {
    if (!_isActual) {
        _now = std::max<std::int64_t>(Clock::Utc() + _serverDelta, 0);
        _isActual = true;
    }
    return _now;
}

std::int64_t GameTime::ServerTime() {
    std::int64_t now = 0;
    return ParseInteger(Preferences::GetText(SRV_NOW_KEY), now) ? now : Preferences::GetNumber(SRV_NOW_KEY);
}

void GameTime::UpdateFromServer(std::int64_t serverNow) {
    if (serverNow <= 0 || serverNow > LatestTime) return;
    if (serverNow <= std::numeric_limits<std::int32_t>::max())
        Preferences::SetNumber(SRV_NOW_KEY, static_cast<std::int32_t>(serverNow));
    else
        Preferences::SetText(SRV_NOW_KEY, std::to_string(serverNow)); // stored numbers have 32 bits
    Preferences::Flush();
    _serverDelta = serverNow - Clock::Utc();
}

void GameTime::Init() {
    Streams::Interval(1, nullptr, &GameTime::Tick);
}

void GameTime::Tick() {
    MarkNotActual();
    _second.Raise();
}

Subscription GameTime::EverySecond(Counted* owner, std::function<void()> action) {
    return _second.Add(owner, [action = std::move(action)] {
        try {
            action();
        } catch (...) {
            LogException("A tick of the clock", Failure::Current()); // other listeners are still called
        }
    });
}

Subscription GameTime::NowAndEverySecond(Counted* owner, std::function<void()> action) {
    const Subscription ticks = EverySecond(owner, action);
    action();
    return ticks;
}

Subscription GameTime::Subscribe(Counted* owner, std::function<void()> callBack, std::int64_t interval) {
    return Streams::Interval(static_cast<double>(interval) / 1000, owner, std::move(callBack));
}

void GameTime::Reset() {
    _serverDelta = 0;
    _isActual = false;
    _second.RemoveAll();
}
