#pragma once

#include "gameplay/board/Combination.h"

class GridView;
struct Vector2Int;

/// A blast that spreads from its middle cell over a rectangle of cells. The player's turn doesn't end before
/// the last hit.
struct HitWave {
    CombinationPtr combination;
    float start = 0; ///< seconds until the cell in the middle is hit
    float secondsPerCell = 0;
    float timeToFreeCell = 0;
    /// True if the cell in the middle isn't hit, because the bomb that makes the blast still lies there.
    bool leavesMiddle = false;

    /// Starts the blast in the rectangle from `from` to `to`. Returns the seconds until its last hit.
    float Run(const GridView& grid, Vector2Int middle, Vector2Int from, Vector2Int to) const;
};
