#pragma once

#include "gameplay/board/CellView.h"

class Item;

/// The cells of a section whose plain chip may give way to a bomb that is brought in from outside, and those
/// that have got one. Each cell is given out once.
class BombCells {
public:
    using List = std::vector<Ref<CellView>>;

    /// Uncovered plain chips.
    static List AllPlain(const GridView& grid);
    /// A line bomb without a direction lies either way.
    static ChipType KindOf(const Item& item);
    static bool IsTurnable(const Item& item);
    /// The bomb takes the place of the cell's chip.
    static void Put(ChipBaseView& bomb, CellView& cell);

    /// Chips that a goal of the section asks for are spared.
    explicit BombCells(const GridView& grid, List used = {});

    const List& Free() const { return _free; }
    const List& Used() const { return _used; }
    bool IsFree(const CellView* cell) const;

    void Take(CellView* cell);
    /// One that lies about five cells from the nearest bomb, so that blasts neither overlap nor scatter. Null
    /// when none is left.
    CellView* TakeSpread();

private:
    List _free;
    List _used;
};
