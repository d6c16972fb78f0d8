#pragma once

#include "config/levels/CellData.h"
#include "engine/core/FieldTable.h"

#include <functional>
#include <span>
#include <vector>

/// One section of a level. The sections are boards that are played one after the other, from the top one
/// down.
class LevelGridSmart {
public:
    using Column = std::vector<CellDataPtr>;
    using Columns = std::vector<Column>;
    RECORD(LevelGridSmart);

    int Width = 0;
    /// The number of rows on the board.
    int Height = 0;
    /// The number of rows including those above the board, whose chips wait to come in.
    int HeightWithPredefined = 0;
    /// The columns from left to right; each has its cells from the bottom up.
    Columns Grid;

    /// The cell at this position; null for a hole, and for a position outside the section.
    CellDataPtr GetCell(int x, int y) const;
    void SetCell(int x, int y, CellDataPtr cell);

    /// The number of cells that hold a chip of this kind in any of their layers.
    int ChipsCount(ChipType type) const;
    bool HasChip(ChipType type) const { return ChipsCount(type) > 0; }
    bool HasChip(std::span<const ChipType> types) const;
    /// Adds up the parameters of all chips of this kind that lie in a cell's main layer. A `converter` is
    /// applied to each parameter first.
    int ChipsParamsCount(ChipType type, int (*converter)(int) = nullptr) const;
    bool HasBlind() const;

private:
    bool Holds(int x, int y) const;
};
