/*
 * Packs x into the low byte of an int, y into the next and a count from bit 16 up, and reads each
 * back.
 */
#include "gameplay/chips/PackedState.h"

#include <gtest/gtest.h>

TEST(PackedStateTest, GivesBackWhatWasPutIn) {
    constexpr int packed = PackedState::Of({2, 3}, 300);
    static_assert(packed == (2 | 3 << 8 | 300 << 16));
    EXPECT_EQ(PackedState::Size(packed), (Vector2Int{2, 3}));
    EXPECT_EQ(PackedState::Count(packed), 300);
    EXPECT_EQ(PackedState::Count(-1), 0xffff) << "level data may hold anything";
    EXPECT_EQ(PackedState::Byte(1 | 3 << 16, 2), 3);
    EXPECT_EQ(PackedState::Bits(2 | 3 << 7, 7, 8), 3);
}
