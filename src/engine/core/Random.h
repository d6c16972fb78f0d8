#pragma once

#include <cstdint>
#include <memory>

/// A source of random numbers, which tests can replace.
class RandomSource {
public:
    virtual ~RandomSource() = default;
    virtual std::uint32_t Next() = 0;
};

/// The game's random number generator, for its rules as well as its animations.
class Random {
public:
    /// A random integer from `min` to `max` - 1. If `max` isn't above `min`, the result is `min`, but a
    /// number is drawn all the same.
    static int Whole(int min, int max);
    /// A random number from `min` to `max`, both included.
    static float Real(float min, float max);
    static float Share() { return Real(0, 1); }

    static void Seed(std::uint64_t seed);
    static void Replace(std::unique_ptr<RandomSource> source);
};
