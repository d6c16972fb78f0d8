/*
 * Indexes seven popup and game parts by the frame colours numbered 0 to 5 and names the part and
 * colour that yields nothing.
 */
#include "core/ColorableDictionary.h"

#include <gtest/gtest.h>

TEST(ColorableDictionaryTest, EveryPartIsDrawnInEveryColour) {
    const ColorableDictionary frames;
    for (const auto& part : {frames.PopupTop, frames.PopupBack, frames.PopupFrame, frames.PopupPattern,
                             frames.PopupTooltip, frames.GameTop, frames.GameSettingsButton})
        for (int color = 0; color < 6; ++color)
            EXPECT_TRUE(part[static_cast<FrameColor>(color)]) << part[FrameColor::Blue].Path() << color;
}
