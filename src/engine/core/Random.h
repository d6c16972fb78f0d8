#pragma once

#include <cstdint>
#include <memory>

/// Where random numbers come from. Tests replace it to script or to repeat the draws.
class RandomSource {
public:
    virtual ~RandomSource() = default;
    virtual std::uint32_t Next() = 0;
};

/// The one generator of the whole game. How many numbers are drawn and in which order is part of the rules,
/// so nothing in the engine draws any by itself.
class Random {
public:
    /// From min (included) to max (excluded); min, without a draw's influence, when max is not above it.
    static int Whole(int min, int max);
    /// Both ends possible.
    static float Real(float min, float max);
    static float Share() { return Real(0, 1); }

    static void Seed(std::uint64_t seed);
    static void Replace(std::unique_ptr<RandomSource> source);
};
