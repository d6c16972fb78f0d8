#pragma once

#include "engine/core/Promise.h"
#include "gameplay/board/CellView.h"

/// A bottle that flies out of a fridge and hits a cell, usually one where a hit is most useful.
class ColaBottleRocketView : public Counted {
public:
    explicit ColaBottleRocketView(GridView* grid);

    /// Fires the bottle out of this fridge. Resolved when it has hit a cell, or when no cell is left to hit.
    Promise<> Launch(const ChipBaseView& fridge);

private:
    CellView* GetTarget() const;

    Ref<GridView> _grid;
};
