#pragma once

#include "engine/core/Promise.h"
#include "gameplay/board/CellView.h"
#include "gameplay/board/RunningAction.h"

#include <string_view>

/// Throws a new chip out of another one into a cell. A colour chip that lies there is replaced, and counts as
/// collected.
struct ChipThrow {
    ChipType kind;
    std::string_view missile;
    ActionName action;

    /// True if a chip can be thrown into the cell. Such a cell is free or holds a colour chip.
    static bool CanReach(const CellView& cell);
    /// Throws the chip. The ChipsFactory lists it from the start of the flight. Resolved when it has landed.
    static Promise<> Run(ChipThrow what, const ChipBaseView& thrower, Ref<CellView> target);
};
