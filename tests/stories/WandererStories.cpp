/*
 * Takes short walks from fixed seeds and compares their reports. One seed has to give one report,
 * and the part from "fingerprint" on must not depend on how often the walk compares.
 */
#include "core/GameLocalization.h"
#include "devtools/wander/Wanderer.h"

#include <gtest/gtest.h>

// A few short walks; `./play --wander` takes long ones.

static std::string Walked(int seed, int taps, int tapsBetweenComparisons = 250) {
    GameLocalization::DEBUG_LOCALE_KEY.clear();
    Wanderer wanderer(static_cast<std::uint64_t>(seed));
    wanderer.Run(taps, tapsBetweenComparisons);
    return wanderer.Report();
}

class WandererStory : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(, WandererStory, testing::Range(1, 4));

TEST_P(WandererStory, NothingBreaks) {
    Walked(GetParam(), 150);
}

TEST(WandererSeed, TheSameSeedGivesTheSameWalk) {
    EXPECT_EQ(Walked(4, 80), Walked(4, 80));
}

TEST(WandererSeed, TheWalkIsTheSameHoweverOftenItCompares) {
    const auto fingerprint = [](const std::string& report) {
        return report.substr(report.find("fingerprint"));
    };
    // The whole reports are expected to differ, 250 taps between comparisons against 20, which
    // shows that the interval had an effect.
    const std::string seldom = Walked(2, 80), often = Walked(2, 80, 20);
    EXPECT_NE(seldom, often);
    EXPECT_EQ(fingerprint(seldom), fingerprint(often));
}
