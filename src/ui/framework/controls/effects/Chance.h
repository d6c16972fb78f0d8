#pragma once

#include <random>

/// Random numbers for effects of the interface. They have a source of their own, so they don't change the
/// numbers that the rules of a level draw from `Random`.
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
