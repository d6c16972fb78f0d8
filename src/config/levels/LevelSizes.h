#pragma once

/// Limits for the size of each section of a level, in cells.
struct LevelSizes {
    static constexpr int MAX_WIDTH = 9;
    static constexpr int MAX_HEIGHT = 11;
    static constexpr int SCROLL_TRASHOLD_HEIGHT = 9;
    /// The number of empty rows that a level's file has between two sections. A border row stands on each
    /// side of them.
    static constexpr int GRID_SPACE_HEIGHT = 8;
};
