#pragma once

#include <cstdint>

/// The program's time, and the device's. Each frame advances the program's time by a fixed step, whatever the
/// display's frame rate is.
class Clock {
public:
    static double Time() { return _scaled; }           ///< seconds since the start, scaled by `TimeScale`
    static double UnscaledTime() { return _unscaled; } ///< seconds since the start, whatever the time scale
    static float DeltaTime() { return _delta; }        ///< seconds of this frame, scaled by `TimeScale`
    static float UnscaledDeltaTime() { return _unscaledDelta; }
    static std::int64_t Frame() { return _frame; }

    static float TimeScale() { return _scale; }
    static void SetTimeScale(float scale); ///< clamped to 0 … 100
    /// The number of frames after which `UnscaledTime` has advanced by one second.
    static int FrameRate() { return _frameRate; }
    static void SetFrameRate(int framesPerSecond);

    /// Seconds of real time, which also pass within a frame (but see `Simulate`).
    static double RealTime();
    /// The device's time, as a Unix time stamp in seconds.
    static std::int64_t Utc();
    static int ZoneOffsetMinutes(std::int64_t utc);
    /// Stops the device's clock at this Unix time stamp, for tests and benchmarks. A negative value lets the
    /// clock run again.
    static void HoldUtc(std::int64_t utc) { _heldUtc = utc; }

    /// Sets the device's clock to this Unix time stamp. From now on, `Utc` and `RealTime` only advance with
    /// the frames, so that a run can be repeated exactly.
    static void Simulate(std::int64_t utc) { _utcAtStart = utc - static_cast<std::int64_t>(_unscaled); }
    static bool IsSimulated() { return _utcAtStart >= 0; }

    static void Advance();
    static void Reset();

private:
    static inline double _scaled = 0;
    static inline double _unscaled = 0;
    static inline float _delta = 0;
    static inline float _unscaledDelta = 0;
    static inline float _scale = 1;
    static inline int _frameRate = 60;
    static inline std::int64_t _frame = 0;
    static inline std::int64_t _heldUtc = -1;
    static inline std::int64_t _utcAtStart = -1;
};
