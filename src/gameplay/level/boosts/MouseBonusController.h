#pragma once

#include "engine/core/Promise.h"
#include "gameplay/level/boosts/BombCells.h"
#include "gameplay/show/Lift.h"

/// Brings the bombs of a winning streak into a level: they rise out of an overlay one after another, wait in
/// a row above it, and dive onto plain chips all over the board.
class MouseBonusController : public Counted {
public:
    explicit MouseBonusController(PlayfieldView* playfield);

    /// Gives the cells that got a bomb; none on a headless board, where the bombs are there at once.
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
