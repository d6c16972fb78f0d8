#include "core/GameLocalization.h"
#include "devtools/wander/Wanderer.h"

#include <gtest/gtest.h>

// A few short walks; `./play --wander` takes long ones.

static std::string Walked(int seed, int taps) {
    GameLocalization::DEBUG_LOCALE_KEY.clear();
    Wanderer wanderer(static_cast<std::uint64_t>(seed));
    wanderer.Run(taps, 250);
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
