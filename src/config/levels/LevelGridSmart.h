#pragma once

#include "config/levels/CellData.h"
#include "engine/core/FieldTable.h"

#include <functional>
#include <span>
#include <vector>

/// One section of a level: a field of its own, of several that are played from the top one down.
class LevelGridSmart {
public:
    using Column = std::vector<CellDataPtr>;
    using Columns = std::vector<Column>;
    RECORD(LevelGridSmart);

    int Width = 0;
    /// The rows that are on the board.
    int Height = 0;
    /// With the rows above it, whose chips come in before any new ones are made.
    int HeightWithPredefined = 0;
    /// Columns from the left, each from the bottom up.
    Columns Grid;

    /// Null for a hole and for a place outside.
    CellDataPtr GetCell(int x, int y) const;
    void SetCell(int x, int y, CellDataPtr cell);

    /// The cells that hold this kind in some layer.
    int ChipsCount(ChipType type) const;
    bool HasChip(ChipType type) const { return ChipsCount(type) > 0; }
    bool HasChip(std::span<const ChipType> types) const;
    /// The parameters of all main chips of this kind together, each turned into a number first.
    int ChipsParamsCount(ChipType type, int (*converter)(int) = nullptr) const;
    bool HasBlind() const;

private:
    bool Holds(int x, int y) const;
};
