#pragma once

#include "engine/core/Promise.h"
#include "gameplay/level/boosts/BombCells.h"
#include "gameplay/show/Lift.h"

/// Brings the bombs of a winning streak into a level. They rise out of a window one after another, wait in a
/// row above it, and fly to plain chips, which they replace.
class MouseBonusController : public Counted {
public:
    explicit MouseBonusController(PlayfieldView* playfield);

    /// Puts the bombs of `mouseBonus` onto the board, unless a lesson runs or the level is a bonus level.
    /// Resolved with the cells that have got a bomb, except on a headless board, where the list is empty.
    Promise<BombCells::List> Run(std::vector<Item*> mouseBonus);

private:
    struct Bomb {
        Ref<ChipBaseView> chip;
        Lift lift;
    };

    ChipBaseView* Create(const Item& item) const;
    Promise<> FlyBombToTopScreen(const Item* item, std::size_t index);
    Promise<> FlyOneBombToPlayfield(std::size_t index, Ref<CellView> cell);

    Ref<PlayfieldView> _playfield;
    BombCells _cells;
    std::vector<Bomb> _bombs;
};
