#pragma once

#include "gameplay/board/CellView.h"

class Item;

/// Lists the cells of a section where a new bomb can replace a plain chip, and the cells that were already
/// used for one.
class BombCells {
public:
    using List = std::vector<Ref<CellView>>;

    /// All cells with a plain chip that nothing covers.
    static List AllPlain(const GridView& grid);
    /// The kind of bomb that the item becomes. For a line bomb without a direction, the direction is random.
    static ChipType KindOf(const Item& item);
    static bool IsTurnable(const Item& item);
    /// Puts a bomb into the cell, and removes the chip that lies there.
    static void Put(ChipBaseView& bomb, CellView& cell);

    /// Lists the cells of `AllPlain`, without those whose chips a goal asks for. `used` are the cells that
    /// have already got a bomb.
    explicit BombCells(const GridView& grid, List used = {});

    const List& Free() const { return _free; }
    const List& Used() const { return _used; }
    bool IsFree(const CellView* cell) const;

    void Take(CellView* cell);
    /// Takes a free cell, if possible about five cells away from the nearest used one. Null if no cell is
    /// free.
    CellView* TakeSpread();

private:
    List _free;
    List _used;
};
