#include "core/GameLocalization.h"
#include "devtools/hand/Wanderer.h"

#include <gtest/gtest.h>

/// A few short walks; `./play --wander` takes long ones.
class WandererStory : public testing::TestWithParam<int> {};

TEST_P(WandererStory, NothingBreaks) {
    GameLocalization::DEBUG_LOCALE_KEY.clear();
    Make<Wanderer>(GetParam())->Run(150);
}
INSTANTIATE_TEST_SUITE_P(, WandererStory, testing::Range(1, 5));
