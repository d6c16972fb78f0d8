/*
 * Draws random integers and floats from one shared source, made with a random seed at first use.
 * Seeding replaces it with a new generator, so equal seeds repeat the same draws.
 */
#include "engine/core/Random.h"

#include <random>

namespace {
/// A permuted congruential generator: small, fast, and with the same numbers on every platform.
class Permuted : public RandomSource {
public:
    explicit Permuted(std::uint64_t seed)
        : _state(seed * 2 + 1) {
        Next();
    }
    std::uint32_t Next() override {
        const std::uint64_t old = _state;
        _state = old * 6364136223846793005ULL + 1442695040888963407ULL;
        const auto mixed = static_cast<std::uint32_t>(((old >> 18) ^ old) >> 27);
        const auto turn = static_cast<std::uint32_t>(old >> 59);
        // Rotates right by `turn`; `& 31` keeps the left shift below 32 when `turn` is 0.
        return mixed >> turn | mixed << (-turn & 31);
    }

private:
    std::uint64_t _state;
};

std::unique_ptr<RandomSource>& Source() {
    static std::unique_ptr<RandomSource> source = std::make_unique<Permuted>(
        std::random_device()() ^ static_cast<std::uint64_t>(std::random_device()()) << 32);
    return source;
}
} // namespace

int Random::Whole(int min, int max) {
    const std::uint64_t draw = Source()->Next();
    if (max <= min) return min;
    const auto span = static_cast<std::uint64_t>(static_cast<std::int64_t>(max) - min);
    // From 1 to 7, a draw of 2^31 gives 1 + 3 = 4. The 64-bit product can't overflow.
    return static_cast<int>(min + static_cast<std::int64_t>(draw * span >> 32));
}

float Random::Real(float min, float max) {
    // A float holds 24 bits exactly; the largest value gives a share of 1.
    const float share = static_cast<float>(Source()->Next() >> 8) / 16777215.f;
    return min + (max - min) * share;
}

void Random::Seed(std::uint64_t seed) {
    Replace(std::make_unique<Permuted>(seed));
}
void Random::Replace(std::unique_ptr<RandomSource> source) {
    Source() = std::move(source);
}
