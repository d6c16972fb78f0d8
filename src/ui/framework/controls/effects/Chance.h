#pragma once

#include <random>

/// Random numbers for animations and effects. The rules of a level draw theirs from `Random` instead, so a
/// level is played the same with and without a display.
class Chance {
public:
    /// A random number between 0 and 1.
    static float Share() { return std::uniform_real_distribution<float>()(_source); }
    static std::size_t Below(std::size_t count) {
        return static_cast<std::size_t>(Share() * static_cast<float>(count)) % count;
    }

private:
    static inline std::minstd_rand _source;
};
