#pragma once

#include "core/ChipTypeUtils.h"
#include "gameplay/board/CombinationPattern.h"
#include "gameplay/board/GamePlayConst.h"

class GridView;

/// A section as match finding sees it: for each colour the cells where a chip of it can be matched now, one
/// bit a cell. Looking for a shape everywhere at once is then a few shifts, and a move can be tried without
/// touching the board.
///
/// Cells lie column by column, as in the section, so the lowest bit is the first in its order. One row more
/// than a section can have stays empty, and so does the room behind the last column: shapes hang together, so
/// none can reach over an edge without one of its cells falling there.
class ColorBoard {
public:
    using Cells = unsigned __int128;
    static constexpr int Stride = GamePlayConst::MAX_HEIGHT + 1;

    explicit ColorBoard(const GridView& grid);

    ChipColor At(Vector2Int cell) const;
    void Paint(Vector2Int cell, ChipColor color);
    void Swap(Vector2Int a, Vector2Int b);

    /// Is there any match?
    bool HasMatch() const;
    /// Forgets the colours that have none, so that looking for shapes costs less.
    void KeepMatched();
    /// Three in a line through this cell, or a square with it.
    bool HasMatchAt(Vector2Int cell) const;
    /// The lower left corners of every place where the shape lies.
    Cells Find(const CombinationPattern::Variant& shape) const;

    static int FirstOf(Cells cells);
    static Vector2Int CellOf(int bit) { return {bit / Stride, bit % Stride}; }

private:
    static constexpr int BitOf(Vector2Int cell) { return cell.x * Stride + cell.y; }
    static constexpr Cells Bit(Vector2Int cell) { return Cells(1) << BitOf(cell); }
    static_assert((GamePlayConst::MAX_WIDTH + 1) * Stride <= 128);

    std::array<Cells, ChipTypeUtils::ColorChips.size()> _colors{};
};
