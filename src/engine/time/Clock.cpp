/*
 * Advances scaled and unscaled time by one fixed step per frame, and derives the device's time
 * either from the system or, when simulated, from those frames.
 */
#include "engine/time/Clock.h"

#include <algorithm>
#include <chrono>
#include <ctime>

void Clock::SetTimeScale(float scale) {
    _scale = std::clamp(scale, 0.f, 100.f);
}
void Clock::SetFrameRate(int framesPerSecond) {
    // At least 1, because Advance divides by it.
    _frameRate = std::max(framesPerSecond, 1);
}

double Clock::RealTime() {
    if (_utcAtStart >= 0) return _unscaled;
    using namespace std::chrono;
    static const auto start = steady_clock::now();
    return duration<double>(steady_clock::now() - start).count();
}

std::int64_t Clock::Utc() {
    if (_heldUtc >= 0) return _heldUtc;
    // Simulate(1000) at 5.5 unscaled seconds stores 995, so at 7.5 seconds this gives 1002.
    return _utcAtStart >= 0 ? _utcAtStart + static_cast<std::int64_t>(_unscaled) : std::time(nullptr);
}

int Clock::ZoneOffsetMinutes(std::int64_t utc) {
    const std::time_t time = utc;
    std::tm local{};
    localtime_r(&time, &local);
    return static_cast<int>(local.tm_gmtoff / 60);
}

void Clock::Advance() {
    ++_frame;
    _unscaledDelta = 1.f / static_cast<float>(_frameRate);
    _delta = _unscaledDelta * _scale;
    // Summed in double, since adding the rounded float delta would drift over many frames.
    _unscaled += 1.0 / _frameRate;
    _scaled += 1.0 / _frameRate * _scale;
}

void Clock::Reset() {
    _scaled = _unscaled = 0;
    _delta = _unscaledDelta = 0;
    _scale = 1;
    _frameRate = 60;
    _frame = 0;
    _heldUtc = _utcAtStart = -1;
}
