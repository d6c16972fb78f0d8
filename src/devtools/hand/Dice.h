#pragma once

#include <cstdint>
#include <iterator>
#include <random>

/// Random numbers for code that plays the game automatically. The same seed gives the same numbers on every
/// system, which the distributions of the standard library don't ensure.
class Dice {
public:
    explicit Dice(std::uint64_t seed)
        : _numbers(seed) {}

    int Below(int count) { return static_cast<int>(_numbers() % static_cast<std::uint64_t>(count)); }
    bool OneIn(int count) { return Below(count) == 0; }

    template <class List>
    auto OneOf(const List& list) {
        return *std::next(std::begin(list), Below(static_cast<int>(std::size(list))));
    }
    template <class T>
    T OneOf(std::initializer_list<T> list) {
        return list.begin()[Below(static_cast<int>(list.size()))];
    }

    /// An iterator to a random entry of the list. An entry is chosen the more often, the greater its `weight`
    /// is. At least one weight must be above 0.
    template <class List>
    auto Weighted(List& list) {
        int sum = 0;
        for (const auto& entry : list) sum += entry.weight;
        auto chosen = std::begin(list);
        for (int left = Below(sum); left >= chosen->weight; ++chosen) left -= chosen->weight;
        return chosen;
    }

private:
    std::mt19937_64 _numbers;
};
