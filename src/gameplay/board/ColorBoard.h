#pragma once

#include "core/ChipTypeUtils.h"
#include "gameplay/board/CombinationPattern.h"
#include "gameplay/board/GamePlayConst.h"

class GridView;

/// The colours of a section as bit sets, for a fast search for matches. Each colour has a bit for every cell
/// whose chip can be matched in this colour now. A swap can be tried here without changing the board.
///
/// The bits stand column by column, from the bottom up. Unused bits, such as the one above each column, are
/// always 0, so that no shape can reach over an edge of the board.
class ColorBoard {
public:
    using Cells = unsigned __int128;
    static constexpr int Stride = GamePlayConst::MAX_HEIGHT + 1;

    explicit ColorBoard(const GridView& grid);

    ChipColor At(Vector2Int cell) const;
    void Paint(Vector2Int cell, ChipColor color);
    void Swap(Vector2Int a, Vector2Int b);

    /// True if there is a match anywhere on the board.
    bool HasMatch() const;
    /// Removes all cells of the colours that have no match, which makes `Find` faster.
    void KeepMatched();
    /// True if the cell belongs to a line of three or to a square of four in one colour.
    bool HasMatchAt(Vector2Int cell) const;
    /// Finds all positions of a shape, in any colour. The result has a bit for the lower left corner of each.
    Cells Find(const CombinationPattern::Variant& shape) const;

    static int FirstOf(Cells cells);
    static Vector2Int CellOf(int bit) { return {bit / Stride, bit % Stride}; }

private:
    static constexpr int BitOf(Vector2Int cell) { return cell.x * Stride + cell.y; }
    static constexpr Cells Bit(Vector2Int cell) { return Cells(1) << BitOf(cell); }
    static_assert((GamePlayConst::MAX_WIDTH + 1) * Stride <= 128);

    std::array<Cells, ChipTypeUtils::ColorChips.size()> _colors{};
};
