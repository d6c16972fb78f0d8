#pragma once

/// Sizes that levels are made for.
struct LevelSizes {
    static constexpr int MAX_WIDTH = 9;
    static constexpr int MAX_HEIGHT = 11;
    static constexpr int SCROLL_TRASHOLD_HEIGHT = 9;
    /// Empty rows between the border rows that part two sections of a level.
    static constexpr int GRID_SPACE_HEIGHT = 8;
};
