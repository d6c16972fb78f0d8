/*
 * Tests number and vector helpers by comparing results with values worked out by hand. For the
 * weighted choice, the shared random source is replaced by one that repeats a fixed draw, so the
 * lowest, highest and border draws can be asked for directly.
 */
#include "engine/core/Random.h"
#include "engine/device/Screen.h"
#include "foundation/MathUtils.h"
#include "foundation/VectorUtils.h"

#include <gmock/gmock.h>
#include <string>

namespace {
/// Gives the same 32 bits again and again: a share of all draws from the lowest to the highest.
class FixedDraw : public RandomSource {
public:
    // share must lie within 0 and 1, as a larger product would not fit 32 bits. 0 gives no bits
    // set, 1 gives all of them.
    explicit FixedDraw(double share)
        : _bits(static_cast<std::uint32_t>(share * 0xffffffffu)) {}
    std::uint32_t Next() override { return _bits; }

private:
    std::uint32_t _bits;
};
void DrawAlways(double share) {
    Random::Replace(std::make_unique<FixedDraw>(share));
}

const std::vector<char> two{'a', 'b'}, three{'a', 'b', 'c'};
} // namespace

TEST(MathUtils, RangesTakeTheirEndsInAndMayBeCrossed) {
    // Clamp does not sort its bounds: 5 is below the lower bound 10, and that wins over the upper
    // bound 0. ClampBetween takes 4 and 1 in either order.
    EXPECT_EQ(MathUtils::Clamp(5, 10, 0), 10);
    EXPECT_EQ(MathUtils::ClampBetween(5, 4, 1), 4);
    EXPECT_TRUE(MathUtils::Between(5, 5.f, 5.f));
    EXPECT_TRUE(MathUtils::BetweenUnordered(5, 9.f, 1.f));
    // The result is the step to take, not the new value. The sign of the speed does not count, and
    // the step stops at the target: from 2 to 1 it is -1, not -3.
    EXPECT_EQ(MathUtils::FloatTowards(2, 10, -3), 3);
    EXPECT_EQ(MathUtils::FloatTowards(2, 1, 3), -1);
    EXPECT_EQ(MathUtils::FloatTowards(10, 2, 3), -3);
}

TEST(MathUtils, WeightsDecideWhichElementIsDrawn) {
    // Missing weights count as 1 and surplus ones are ignored: {0} acts as 0, 1, 1, and the 9 in
    // {1, 0, 0, 9} has no element. With {1, 3, 0} the total is 4, so share 0.2 lands at 0.8 in the
    // first element and 0.3 at 1.2 in the second.
    struct {
        std::vector<int> weights;
        double share;
        int index;
    } const whole[] = {{{0, 0, 5}, 0, 2},   {{0, 0, 5}, 1, 2},   {{0}, 0, 1},  {{0}, 1, 2},
                       {{1, 3, 0}, 0.2, 0}, {{1, 3, 0}, 0.3, 1}, {{}, 0.5, 1}, {{1, 0, 0, 9}, 1, 0}};
    for (const auto& [weights, share, index] : whole) {
        DrawAlways(share);
        EXPECT_EQ(MathUtils::GetRandomWeightedElementIndex(three, weights), index) << share;
    }
    // The float draw runs from 0 to 2. Share 0.5 falls on the border and still gives the first
    // element, and the top end must stay on the last one.
    struct {
        double share;
        int index;
    } const real[] = {{0, 0}, {0.5, 0}, {0.6, 1}, {1, 1}};
    for (const auto& [share, index] : real) {
        DrawAlways(share);
        EXPECT_EQ(MathUtils::GetRandomWeightedElementIndex(two, std::vector<float>{1, 1}), index) << share;
    }
    DrawAlways(1);
    EXPECT_EQ(MathUtils::GetRandomWeightedElement(two), 'b');
}

TEST(MathUtils, ImpossibleWeightsAreToldApart) {
    // Gives the message of the exception, or an empty string if the choice went through.
    const auto reason = [](const std::vector<char>& target, std::vector<int> weights) -> std::string {
        try {
            MathUtils::GetRandomWeightedElementIndex(target, std::move(weights));
        } catch (const std::exception& error) {
            return error.what();
        }
        return "";
    };
    EXPECT_EQ(reason({}, {}), "trying to get random element out of empty or null array");
    EXPECT_EQ(reason(two, {3, -1}), "Negative chances are not allowed");
    EXPECT_EQ(reason(two, {0, 0}), "Trying to get a random element with 0 chances");
    // Passes, because the missing second weight counts as 1 and the total is not 0.
    EXPECT_EQ(reason(two, {0}), "");
}

TEST(MathUtils, CurvesGoThroughTheirEnds) {
    const Vector3 start{1, 2, 3}, one{4, 0, 0}, other{0, 8, 0}, end{5, 6, 7};
    EXPECT_EQ(MathUtils::Bezier2(start, one, end, 0), start);
    EXPECT_EQ(MathUtils::Bezier2(start, one, end, 1), end);
    // Halfway, the four points weigh 1, 3, 3 and 1 eighths.
    EXPECT_EQ(MathUtils::Bezier3(start, one, other, end, 0.5f), (start + one * 3 + other * 3 + end) / 8);
}

TEST(MathUtils, ScalesFitOrFillAndNeverDivideByNothing) {
    const Vector2 bounds{100, 50};
    // The ratios are 100/50 = 2 and 50/50 = 1. By default both axes share one scale: the smaller
    // to fit, the larger to fill.
    EXPECT_EQ(MathUtils::GetScalesToFit({50, 50}, bounds, false), (Vector2{2, 1}));
    EXPECT_EQ(MathUtils::GetScalesToFit({50, 50}, bounds), (Vector2{1, 1}));
    EXPECT_EQ(MathUtils::GetScalesToFill({50, 50}, bounds), (Vector2{2, 2}));
    EXPECT_EQ(MathUtils::GetScalesToFit({0, 50}, bounds), (Vector2{0, 0}));
    // 2.5 is 50/20, the smaller ratio of the 20 by 20 size; the 200 by 100 size alone would fill
    // the bounds at 0.5.
    EXPECT_EQ(MathUtils::GetScalesToFillWithMinZone({20, 20}, {200, 100}, bounds), (Vector2{2.5f, 2.5f}));
}

TEST(VectorUtils, CellsHaveFourNeighbours) {
    // The order is part of the check: left, up, right, down, with y growing upwards.
    EXPECT_THAT(VectorUtils::GetNear({3, 5}),
                testing::ElementsAre(Vector2Int{2, 5}, Vector2Int{3, 6}, Vector2Int{4, 5}, Vector2Int{3, 4}));
    EXPECT_EQ(VectorUtils::GetDownLeft({3, 5}), (Vector2Int{2, 4}));
}

TEST(VectorUtils, WhatIsLeftOutStays) {
    const Vector3 v{1, 2, 3};
    // Empty braces leave a number as it is, while 0 is a value and gets written.
    EXPECT_EQ(VectorUtils::Set(v, {}, 0, {}), (Vector3{1, 0, 3}));
    EXPECT_EQ(VectorUtils::Add(v, {}, {}, {}), v);
    EXPECT_EQ(VectorUtils::MultiplyElementWise(v, {}, {}, 2), (Vector3{1, 2, 6}));
}

TEST(VectorUtils, EveryNumberMustLieInside) {
    EXPECT_FALSE(VectorUtils::IsInside({5, 5}, Vector2{0, 0}, Vector2{10, 1}));
    EXPECT_TRUE(VectorUtils::IsInside({10, 1}, Rect{0, 0, 10, 1}));
    EXPECT_FALSE(VectorUtils::CloseTo(Vector2{1, 2}, 1));
    EXPECT_TRUE(VectorUtils::CloseTo(Vector2{1, 2}, 1, 1));
    Screen::SetSize(300, 200);
    EXPECT_TRUE(VectorUtils::InScreenRect({300, 200}));
    EXPECT_FALSE(VectorUtils::InScreenRect({-0.5f, 3}));
    // The screen's size is shared state, so it is put back for later tests.
    Screen::Reset();
}
