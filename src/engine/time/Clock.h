#pragma once

#include <cstdint>

/// All the clocks. Game logic runs a set number of frames a second, whatever the display does; scaled time
/// moves with the time scale and stands still at 0. Tests and bots set them as they like.
class Clock {
public:
    static double Time() { return _scaled; }           ///< scaled seconds since the start
    static double UnscaledTime() { return _unscaled; } ///< the same without the scale
    static float DeltaTime() { return _delta; }        ///< scaled seconds of this frame
    static float UnscaledDeltaTime() { return _unscaledDelta; }
    static std::int64_t Frame() { return _frame; }

    static float TimeScale() { return _scale; }
    static void SetTimeScale(float scale); ///< held within 0 and 100
    /// How many frames of logic make a second.
    static int FrameRate() { return _frameRate; }
    static void SetFrameRate(int framesPerSecond);

    /// Moves on within a frame: long loads pause by it.
    static double RealTime();
    /// The device's seconds since 1970.
    static std::int64_t Utc();
    static int ZoneOffsetMinutes(std::int64_t utc);
    /// For tests: the device's clock stands at this second; a negative one frees it again.
    static void HoldUtc(std::int64_t utc) { _heldUtc = utc; }

    /// For runs that must repeat: the device's clock is at this second now, and from here on it and the real
    /// clock move with the frames.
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
