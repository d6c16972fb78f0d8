#pragma once

#include "engine/core/Promise.h"
#include "gameplay/board/CellView.h"
#include "gameplay/board/RunningAction.h"

#include <string_view>

/// Throws a new chip out of another one into a cell. A colour chip that lies there is replaced, and counts as
/// collected. The cell and the colour chip are locked from the start of the flight.
struct ChipThrow {
    ChipType kind;
    std::string_view missile;
    ActionName action;

    /// True if a chip can be thrown into the cell. The cell must not be covered or reserved for another chip,
    /// and must be free or hold a colour chip that isn't locked.
    static bool CanReach(const CellView& cell);
    /// Throws the chip, which counts as lying on the board from the start. Resolved when it has landed.
    static Promise<> Run(ChipThrow what, const ChipBaseView& thrower, Ref<CellView> target);
};
