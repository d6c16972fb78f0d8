/*
 * Checks that the font lets go of letters nobody draws and that it can set and draw a letter under
 * a heap of combining marks.
 */
#include "engine/draw/Font.h"

#include "engine/draw/Bitmap.h"
#include "engine/draw/BitmapSizes.h"
#include "engine/time/Engine.h"

#include <gtest/gtest.h>

TEST(Font, LettersThatWereNotSeenForMinutesGo) {
    Engine::Reset();
    const auto draw = [](char32_t letter) { return Font::Main().Draw(letter, 37, 2).bitmap->Id(); };
    const std::uint32_t shown = draw('a'), hidden = draw('b');
    // An unchanged bitmap id means the letter was kept. 'a' is drawn each second and stays; 'b'
    // rests for 150 seconds and gets a new bitmap.
    for (int second = 0; second < 150; ++second) {
        Engine::RunSeconds(1);
        BitmapSizes::BeginFrame();
        ASSERT_EQ(draw('a'), shown);
    }
    EXPECT_NE(draw('b'), hidden);
    Engine::Reset();
}

TEST(Font, AnyHeapOfMarksCanBeDrawn) {
    for (const char32_t mark : {0x20E3, 0x301, 0x94D, 0x1F3FB}) {
        for (const char32_t letter : {U'1', U'א', U'ب', U'क', U'ก', U'👋'}) {
            // One letter with 199 marks on it, for each pairing of script and mark.
            const std::u32string word = letter + std::u32string(199, mark);
            for (const char32_t sign : std::u32string(Font::Main().Set(word, false)))
                for (const int size : {20, 400}) Font::Main().Draw(sign, size, 2);
        }
    }
    Font::DropAll();
}
