/*
 * Fills a strip with the most frames it allows and counts those in the whole picture.
 */
#include "app/PictureStrip.h"

#include "engine/device/Screen.h"
#include "engine/draw/Bitmap.h"

#include <gtest/gtest.h>

TEST(PictureStripTest, HoldsAsManyFramesAsItSays) {
    constexpr int width = 16, height = 5000;
    Screen::SetSize(width, height);
    PictureStrip strip;
    const int most = PictureStrip::MostFrames(width, height);
    for (int i = 0; i < most; ++i) strip.Add();
    const auto whole = strip.Whole();
    // Frames may fill several columns, so columns times rows gives their number.
    EXPECT_EQ(whole->Width() / width * (whole->Height() / height), most);
    Screen::Reset();
}
