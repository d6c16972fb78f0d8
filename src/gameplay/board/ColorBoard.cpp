/*
 * Takes a snapshot of the matchable chips as one bit set per colour, and answers questions about
 * matches with shifts. A shift right by 1 brings the cell above onto a cell's bit, and one by
 * `Stride` the cell to the right. The snapshot doesn't follow later changes of the grid.
 */
#include "gameplay/board/ColorBoard.h"

#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"

#include <algorithm>
#include <bit>

ColorBoard::ColorBoard(const GridView& grid) {
    for (const auto& cell : grid.Cells()) {
        const ChipBaseView* chip = cell->Chip();
        if (!chip || chip->MatchColor() == ChipColor::UNDEFINED) continue;
        if (chip->LockedForMoving || chip->LockedForDestroying || !cell->IsOpenForMatch()) continue;
        Paint(cell->Position(), chip->MatchColor());
    }
}

ChipColor ColorBoard::At(Vector2Int cell) const {
    for (std::size_t i = 0; i < _colors.size(); ++i)
        if (_colors[i] & Bit(cell)) return static_cast<ChipColor>(i + 1);
    return ChipColor::UNDEFINED;
}

void ColorBoard::Paint(Vector2Int cell, ChipColor color) {
    // Clearing the cell in all sets first keeps it to one colour at most. UNDEFINED has no set, so
    // colour n uses index n - 1.
    for (Cells& cells : _colors) cells &= ~Bit(cell);
    if (color != ChipColor::UNDEFINED) _colors[static_cast<std::size_t>(color) - 1] |= Bit(cell);
}

void ColorBoard::Swap(Vector2Int a, Vector2Int b) {
    // Flips both bits only where they differ, so a second call with the same cells undoes the
    // first.
    for (Cells& cells : _colors)
        if (!(cells & Bit(a)) != !(cells & Bit(b))) cells ^= Bit(a) | Bit(b);
}

/// True if these cells contain a match. It's enough to look for three in a line and for a square of four,
/// because every larger shape contains one of them.
static bool HasMatch(ColorBoard::Cells c) {
    // Each result marks the lowest or leftmost cell of its shape. For a column with bits 3, 4 and
    // 5, `pairs` holds 3 and 4, and `c >> 2` leaves only 3.
    const ColorBoard::Cells pairs = c & c >> 1;
    const ColorBoard::Cells sidePairs = c & c >> ColorBoard::Stride;
    return (pairs & c >> 2) || (sidePairs & c >> 2 * ColorBoard::Stride) ||
           (pairs & pairs >> ColorBoard::Stride);
}

bool ColorBoard::HasMatch() const {
    return std::ranges::any_of(_colors, [](Cells c) { return ::HasMatch(c); });
}

void ColorBoard::KeepMatched() {
    for (Cells& cells : _colors)
        if (!::HasMatch(cells)) cells = 0;
}

bool ColorBoard::HasMatchAt(Vector2Int cell) const {
    const Cells bit = Bit(cell);
    for (const Cells c : _colors) {
        if (!(c & bit)) continue;
        const auto inLine = [=](int step) {
            // Finds the first cell of each line, then spreads it back over all three: bit 3
            // becomes 3, 4 and 5.
            const Cells starts = c & c >> step & c >> 2 * step;
            return bool((starts | starts << step | starts << 2 * step) & bit);
        };
        const Cells columns = c & c >> 1, squares = columns & columns >> Stride;
        const Cells inSquares = squares | squares << 1 | squares << Stride | squares << (Stride + 1);
        return inLine(1) || inLine(Stride) || (inSquares & bit);
    }
    return false;
}

ColorBoard::Cells ColorBoard::Find(const CombinationPattern::Variant& shape) const {
    Cells found = 0;
    for (const Cells c : _colors) {
        if (!c) continue;
        Cells places = ~Cells(0);
        // A place survives only if every cell of the shape, counted from there, has this colour.
        for (std::size_t i = 0; i < shape.count; ++i) places &= c >> BitOf(shape.cells[i]);
        found |= places;
    }
    return found;
}

int ColorBoard::FirstOf(Cells cells) {
    const auto low = static_cast<std::uint64_t>(cells);
    // The lowest bit is the leftmost column's lowest cell. Bit 70 is found as 64 + 6, and an empty
    // set gives 128.
    return low ? std::countr_zero(low) : 64 + std::countr_zero(static_cast<std::uint64_t>(cells >> 64));
}
