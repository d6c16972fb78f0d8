#pragma once

#include "core/BoostType.h"
#include "gameplay/board/TouchController.h"

/// Tells on which cells the player may use a booster.
struct BoostTargets {
    /// The kind of cells at which TouchController lets the player aim this booster.
    static TouchController::SelectType Of(BoostType boost);
    /// False if the booster would hit a whole row or column without any effect.
    static bool IsWorthIt(BoostType boost, const CellView& aim);
    /// False for two chips that look alike: the player wouldn't see that the oven mitt has swapped them.
    static bool CanSwap(const ChipBaseView* one, const ChipBaseView* other);
};
