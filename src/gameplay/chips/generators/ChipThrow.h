#pragma once

#include "engine/core/Promise.h"
#include "gameplay/board/CellView.h"
#include "gameplay/board/RunningAction.h"

#include <string_view>

/// A new chip flies out of another into a cell, where it takes the place of a colour chip; that one counts as
/// collected. The cell and what lies in it are held from the start of the flight.
struct ChipThrow {
    ChipType kind;
    std::string_view missile;
    ActionName action;

    /// An open cell that is empty, or whose colour chip nobody else has a claim to.
    static bool CanReach(const CellView& cell);
    /// The chip counts as being on the board at once. Resolved when it has landed.
    static Promise<> Run(ChipThrow what, const ChipBaseView& thrower, Ref<CellView> target);
};
