#include "engine/draw/Font.h"

#include "engine/draw/Bitmap.h"
#include "engine/draw/SizeSteps.h"
#include "engine/time/Engine.h"

#include <gtest/gtest.h>

TEST(Font, LettersThatWereNotSeenForMinutesGo) {
    Engine::Reset();
    const auto draw = [](char32_t letter) { return Font::Main().Draw(letter, 37, 2).bitmap->Id(); };
    const std::uint32_t shown = draw('a'), hidden = draw('b');
    for (int second = 0; second < 150; ++second) {
        Engine::RunSeconds(1);
        SizeSteps::BeginFrame();
        ASSERT_EQ(draw('a'), shown);
    }
    EXPECT_NE(draw('b'), hidden);
    Engine::Reset();
}
