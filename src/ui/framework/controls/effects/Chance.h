#pragma once

#include <random>

/// Random numbers for what is only seen. They have a source of their own, so that the game itself plays the
/// same with and without a display.
class Chance {
public:
    /// From 0 up to 1.
    static float Share() { return std::uniform_real_distribution<float>()(_source); }
    static std::size_t Below(std::size_t count) {
        return static_cast<std::size_t>(Share() * static_cast<float>(count)) % count;
    }

private:
    static inline std::minstd_rand _source;
};
