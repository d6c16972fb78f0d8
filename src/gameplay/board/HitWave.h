#pragma once

#include "gameplay/board/Combination.h"

class GridView;
struct Vector2Int;

/// A blast: hits every cell of a rectangle once, the nearer to its middle the sooner. The turn stays open
/// until the last cell is hit.
struct HitWave {
    CombinationPtr combination;
    float start = 0; ///< seconds until the middle is hit
    float secondsPerCell = 0;
    float timeToFreeCell = 0;
    /// The middle stays out of it: the bomb there was not taken.
    bool leavesMiddle = false;

    /// Gives the seconds until the last hit. Times go with the board's time scale.
    float Run(const GridView& grid, Vector2Int middle, Vector2Int from, Vector2Int to) const;
};
