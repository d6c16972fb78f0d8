#pragma once

#include "engine/core/Promise.h"
#include "gameplay/board/CellView.h"

/// One bottle out of a fridge. It flies to the most useful cell that is no fridge and hits it once; when its
/// target changes on the way it looks for another.
class ColaBottleRocketView : public Counted {
public:
    explicit ColaBottleRocketView(GridView* grid);

    /// Resolved when it has hit, or has found nothing to hit.
    Promise<> Launch(const ChipBaseView& fridge);

private:
    CellView* GetTarget() const;

    Ref<GridView> _grid;
};
