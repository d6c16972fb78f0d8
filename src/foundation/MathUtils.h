#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Random.h"

#include <optional>
#include <stdexcept>
#include <type_traits>
#include <vector>

/// Numbers: ranges, draws between bounds, choice by weight, curves, and how much to scale one thing so that
/// it fits or fills another.
class MathUtils {
public:
    /// The lower bound wins when the bounds are crossed.
    template <class T>
    static constexpr T Clamp(T target, std::type_identity_t<T> min, std::type_identity_t<T> max) {
        return target < min ? min : max < target ? max : target;
    }
    /// Both ends included.
    template <class T, class Bound>
    static constexpr bool Between(T target, Bound min, Bound max) {
        return target >= min && target <= max;
    }
    template <class T, class Bound>
    static constexpr bool BetweenUnordered(T target, Bound val1, Bound val2) {
        return Between(target, val1, val2) || Between(target, val2, val1);
    }
    static float ClampBetween(float target, float val1, float val2);
    /// The step from one number towards another, no longer than |max|.
    static float FloatTowards(float from, float towards, float max);
    static bool CloseTo(float val1, float val2, std::optional<float> maxDist = {});

    static float RandomBetween(float val1, float val2);
    /// The larger one is never drawn, unless they are equal.
    static int RandomBetween(int val1, int val2);
    template <class T>
    static T RandomFromCollection(const std::vector<T>& target) {
        if (target.empty()) return T();
        return target[static_cast<std::size_t>(Random::Whole(0, static_cast<int>(target.size())))];
    }

    /// An index drawn by weight; elements beyond the weights weigh 1. Nothing to draw from, a negative weight
    /// and weights that are all 0 throw.
    template <class T>
    static int GetRandomWeightedElementIndex(const std::vector<T>& target, std::vector<int> weights = {}) {
        return WeightedIndex(target.size(), std::move(weights));
    }
    template <class T>
    static int GetRandomWeightedElementIndex(const std::vector<T>& target, std::vector<float> weights) {
        return WeightedIndex(target.size(), std::move(weights));
    }
    template <class T, class Weight = int>
    static const T& GetRandomWeightedElement(const std::vector<T>& target, std::vector<Weight> weights = {}) {
        return target[static_cast<std::size_t>(GetRandomWeightedElementIndex(target, std::move(weights)))];
    }

    static Vector3 Bezier2(Vector3 start, Vector3 control, Vector3 end, float t);
    static Vector3 Bezier3(Vector3 start, Vector3 control1, Vector3 control2, Vector3 end, float t);

    /// What to scale the target by so that it lies inside the bounds, or covers them.
    static Vector2 GetScalesToFit(Vector2 target, Vector2 bounds, bool keepAspectRatio = true);
    static Vector2 GetScalesToFill(Vector2 target, Vector2 bounds, bool keepAspectRatio = true);
    /// The smallest scale with which the inner zone fits and the outer zone leaves no gap.
    static Vector2 GetScalesToFillWithMinZone(Vector2 targetMin, Vector2 targetMax, Vector2 bounds);

private:
    static int WeightedIndex(std::size_t count, std::vector<int> weights);
    static int WeightedIndex(std::size_t count, std::vector<float> weights);
};
