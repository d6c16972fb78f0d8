#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Random.h"

#include <optional>
#include <stdexcept>
#include <type_traits>
#include <vector>

/// Functions for numbers, such as ranges, random choices, Bézier curves and scales.
class MathUtils {
public:
    /// Limits the number to the range from `min` to `max`.
    template <class T>
    static constexpr T Clamp(T target, std::type_identity_t<T> min, std::type_identity_t<T> max) {
        return target < min ? min : max < target ? max : target;
    }
    /// True if the number lies in the range, or is one of its ends.
    template <class T, class Bound>
    static constexpr bool Between(T target, Bound min, Bound max) {
        return target >= min && target <= max;
    }
    template <class T, class Bound>
    static constexpr bool BetweenUnordered(T target, Bound val1, Bound val2) {
        return Between(target, val1, val2) || Between(target, val2, val1);
    }
    static float ClampBetween(float target, float val1, float val2);
    /// The step that leads from one number towards the other, but is no longer than the absolute value of
    /// `max`.
    static float FloatTowards(float from, float towards, float max);
    static bool CloseTo(float val1, float val2, std::optional<float> maxDist = {});

    static float RandomBetween(float val1, float val2);
    /// A random integer between the two. The larger one itself is never chosen, unless both are equal.
    static int RandomBetween(int val1, int val2);
    template <class T>
    static T RandomFromCollection(const std::vector<T>& target) {
        if (target.empty()) return T();
        return target[static_cast<std::size_t>(Random::Whole(0, static_cast<int>(target.size())))];
    }

    /// Chooses a random index, with chances in proportion to the weights; a missing weight counts as 1.
    /// Throws std::invalid_argument if there are no elements, if a weight is negative, or if all weights are
    /// 0.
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

    /// The scales with which the target just fits into the bounds.
    static Vector2 GetScalesToFit(Vector2 target, Vector2 bounds, bool keepAspectRatio = true);
    /// The scales with which the target just covers the bounds.
    static Vector2 GetScalesToFill(Vector2 target, Vector2 bounds, bool keepAspectRatio = true);
    /// Returns the larger of two scales: with one, `targetMin` just fits into the bounds; with the other,
    /// `targetMax` just covers them.
    static Vector2 GetScalesToFillWithMinZone(Vector2 targetMin, Vector2 targetMax, Vector2 bounds);

private:
    static int WeightedIndex(std::size_t count, std::vector<int> weights);
    static int WeightedIndex(std::size_t count, std::vector<float> weights);
};
