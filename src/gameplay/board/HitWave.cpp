/*
 * Hits the cells of a rectangle with delays that grow with the straight distance from the middle.
 */
#include "gameplay/board/HitWave.h"

#include "gameplay/board/GamePlayConst.h"
#include "gameplay/board/GridView.h"

float HitWave::Run(const GridView& grid, Vector2Int middle, Vector2Int from, Vector2Int to) const {
    float last = 0;
    for (int x = from.x; x <= to.x; ++x)
        for (int y = from.y; y <= to.y; ++y) {
            CellView* cell = grid.GetCell({x, y});
            // The rectangle may reach beyond the section.
            if (!cell || (leavesMiddle && cell->Position() == middle)) continue;
            const float distance = Vector2(cell->Position() - middle).Length();
            // With a start of 0.1 and 0.05 per cell, a cell 3 across and 4 up is 5 away and is hit
            // after 0.35 seconds.
            const float delay = (start + distance * secondsPerCell) * GamePlayConst::TIME_SCALE();
            cell->CollectAfter(delay, combination, timeToFreeCell);
            last = std::max(last, delay);
        }
    return last;
}
