/*
 * Does the arithmetic for ranges, weighted random choices, curves and scales. Both weighted
 * overloads lead to one template, which draws a number up to the sum of the weights and looks for
 * the element whose span contains it. The scale functions start from the ratio of bounds to target
 * on each axis and then take the smaller, the larger or both.
 */
#include "foundation/MathUtils.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>

namespace {
/// Draws a random number from 0 to the total. An integer is always less than the total.
int Draw(int total) {
    return Random::Whole(0, total);
}
float Draw(float total) {
    return Random::Real(0, total);
}
bool Reaches(int sum, int draw) {
    return draw < sum;
}
// A real draw may equal the total, so the comparison must include the end, or the last element
// could be missed.
bool Reaches(float sum, float draw) {
    return draw <= sum;
}

template <class Weight>
int IndexByWeight(std::size_t count, std::vector<Weight> weights) {
    if (count == 0) throw std::invalid_argument("trying to get random element out of empty or null array");
    if (std::ranges::any_of(weights, [](Weight w) { return w < 0; }))
        throw std::invalid_argument("Negative chances are not allowed");
    // Fills up missing weights with 1 and also cuts off surplus ones. The check for negative
    // weights has already run, so it covers the surplus too.
    weights.resize(count, Weight(1));
    if (std::ranges::all_of(weights, [](Weight w) { return w == 0; }))
        throw std::invalid_argument("Trying to get a random element with 0 chances");

    // Weights 1, 0, 3 become the sums 1, 1, 4. A draw of 0 gives index 0, and draws of 1 to 3 give
    // index 2.
    std::partial_sum(weights.begin(), weights.end(), weights.begin());
    const Weight draw = Draw(weights.back());
    Weight before = 0;
    for (std::size_t i = 0; i < count; before = weights[i++])
        if (weights[i] > before && Reaches(weights[i], draw)) return static_cast<int>(i);
    throw std::logic_error("Something went wrong with calc");
}

Vector2 Ratios(Vector2 target, Vector2 bounds) {
    // A side of length 0 gets the ratio 0 instead of a division by zero.
    return {target.x == 0 ? 0 : bounds.x / target.x, target.y == 0 ? 0 : bounds.y / target.y};
}
Vector2 Both(float value) {
    return {value, value};
}
} // namespace

float MathUtils::ClampBetween(float target, float val1, float val2) {
    return Clamp(target, std::min(val1, val2), std::max(val1, val2));
}

float MathUtils::FloatTowards(float from, float towards, float max) {
    const float way = towards - from;
    // Only the size of `max` counts: from 10 towards 0 with a `max` of 3, the step is -3.
    return std::abs(way) <= std::abs(max) ? way : std::copysign(max, way);
}

bool MathUtils::CloseTo(float val1, float val2, std::optional<float> maxDist) {
    return std::abs(val1 - val2) <= maxDist.value_or(std::numeric_limits<float>::denorm_min());
}

float MathUtils::RandomBetween(float val1, float val2) {
    return Random::Real(std::min(val1, val2), std::max(val1, val2));
}
int MathUtils::RandomBetween(int val1, int val2) {
    return Random::Whole(std::min(val1, val2), std::max(val1, val2));
}

int MathUtils::WeightedIndex(std::size_t count, std::vector<int> weights) {
    return IndexByWeight(count, std::move(weights));
}
int MathUtils::WeightedIndex(std::size_t count, std::vector<float> weights) {
    return IndexByWeight(count, std::move(weights));
}

Vector3 MathUtils::Bezier2(Vector3 start, Vector3 control, Vector3 end, float t) {
    const float u = 1 - t;
    return start * (u * u) + control * (2 * t * u) + end * (t * t);
}

Vector3 MathUtils::Bezier3(Vector3 start, Vector3 control1, Vector3 control2, Vector3 end, float t) {
    const float u = 1 - t;
    return start * (u * u * u) + control1 * (3 * t * u * u) + control2 * (3 * t * t * u) + end * (t * t * t);
}

Vector2 MathUtils::GetScalesToFit(Vector2 target, Vector2 bounds, bool keepAspectRatio) {
    const Vector2 ratios = Ratios(target, bounds);
    // A target of 200 by 100 in bounds of 100 by 100 has the ratios 0.5 and 1. Fitting takes 0.5,
    // filling takes 1.
    return keepAspectRatio ? Both(std::min(ratios.x, ratios.y)) : ratios;
}

Vector2 MathUtils::GetScalesToFill(Vector2 target, Vector2 bounds, bool keepAspectRatio) {
    const Vector2 ratios = Ratios(target, bounds);
    return keepAspectRatio ? Both(std::max(ratios.x, ratios.y)) : ratios;
}

Vector2 MathUtils::GetScalesToFillWithMinZone(Vector2 targetMin, Vector2 targetMax, Vector2 bounds) {
    return Both(std::max(GetScalesToFit(targetMin, bounds).x, GetScalesToFill(targetMax, bounds).x));
}
