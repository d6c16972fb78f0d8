/*
 * Fills shapes with soft edges, a strip of rows at a time. Fill cuts a patch's borders into edges,
 * AddEdge cuts these into rows and AddInRow into pixels, and AddInPixel stores the changes in
 * coverage. FillRow then sums the changes from left to right, paints runs of equal coverage and
 * zeroes what it read, so that the next patch finds the buffers empty.
 */
#include "engine/draw/svg/Band.h"

#include "engine/draw/Bitmap.h"

#include <bit>
#include <limits>
#include <utility>

namespace {
constexpr int WordBits = 64;

/// Returns how much of a pixel is covered, from 0 to 256. `turns` tells how many times the patch's borders
/// enclose the pixel.
std::uint32_t Cover(float turns, bool isEvenOdd) {
    // Even-odd coverage rises and falls with the turns: 1 turn gives 256, 1.5 turns give 384 and
    // so 128, and 2 turns give 512 % 512 = 0 and so 0. Otherwise, more than one turn counts as
    // one.
    const int cover = static_cast<int>(std::abs(turns) * 256 + 0.5f);
    return static_cast<std::uint32_t>(isEvenOdd ? 256 - std::abs(cover % 512 - 256) : std::min(cover, 256));
}
} // namespace

Patch::Patch(std::vector<Polyline> borders, ShapePaint ink, bool isEvenOdd)
    : borders(std::move(borders))
    , ink(std::move(ink))
    , isEvenOdd(isEvenOdd)
    , top(std::numeric_limits<float>::max())
    , bottom(-top) {
    // Reads the member, since the parameter of the same name has been moved from. Without points,
    // `top` stays at its huge start value, and Fill skips the patch.
    for (const Polyline& border : this->borders)
        for (const Vector2 point : border.points) {
            top = std::min(top, point.y);
            bottom = std::max(bottom, point.y);
        }
}

// A row has room for at least one column more than the bitmap, because AddInPixel also writes to
// the column after the edge: a width of 128 takes 3 words, or 192 columns.
Band::Band(Bitmap& bitmap, int top)
    : _bitmap(bitmap)
    , _top(top)
    , _rows(std::min(Height, bitmap.Height() - top))
    , _width(bitmap.Width())
    , _words(_width / WordBits + 1)
    , _changes(static_cast<std::size_t>(_rows) * _words * WordBits)
    , _crossed(static_cast<std::size_t>(_rows) * _words) {}

void Band::Fill(const Patch& patch) {
    const Vector2 corner = Vector2Int{0, _top};
    const auto rows = static_cast<float>(_rows);
    if (patch.bottom <= corner.y || patch.top >= corner.y + rows) return;
    for (const Polyline& border : patch.borders) {
        Vector2 from = border.points.back() - corner;
        for (const Vector2 point : border.points) {
            const Vector2 to = point - corner;
            if (std::max(from.y, to.y) > 0 && std::min(from.y, to.y) < rows) AddEdge(from, to);
            from = to;
        }
    }
    const int last = std::min(_rows - 1, static_cast<int>(patch.bottom - corner.y));
    for (int row = std::max(0, static_cast<int>(patch.top - corner.y)); row <= last; ++row)
        FillRow(row, patch);
}

void Band::AddEdge(Vector2 from, Vector2 to) {
    const float sign = from.y < to.y ? 1 : -1;
    if (sign < 0) std::swap(from, to);
    if (to.y - from.y < 1e-6f) return;
    const float slope = (to.x - from.x) / (to.y - from.y);
    const float end = std::min(to.y, static_cast<float>(_rows));
    float y = std::max(from.y, 0.f);
    float x = from.x + (y - from.y) * slope;
    for (int row = static_cast<int>(y); y < end; ++row) {
        const float nextY = std::min(static_cast<float>(row + 1), end);
        const float nextX = from.x + (nextY - from.y) * slope;
        AddInRow(row, std::min(x, nextX), std::max(x, nextX), (nextY - y) * sign);
        x = nextX;
        y = nextY;
    }
}

void Band::AddInRow(int row, float left, float right, float rise) {
    if (left >= static_cast<float>(_width)) return;
    // An edge left of the bitmap still changes the whole row, so its full rise goes to column 0.
    if (right <= 0) return AddInPixel(row, 0, 0, rise);
    int column = static_cast<int>(left);
    if (left >= 0 && right <= static_cast<float>(column + 1))
        return AddInPixel(row, column, (left + right) / 2, rise);
    // Spreads the rise evenly over the edge's width. An edge from 1.5 to 3.5 with rise 1 gives
    // 0.25 to column 1, 0.5 to column 2 and 0.25 to column 3.
    const float risePerPixel = rise / std::max(right - left, 1e-20f);
    if (left < 0) {
        AddInPixel(row, 0, 0, -left * risePerPixel);
        left = 0;
        column = 0;
    }
    for (; left < right && column < _width; ++column) {
        const float next = std::min(static_cast<float>(column + 1), right);
        AddInPixel(row, column, (left + next) / 2, (next - left) * risePerPixel);
        left = next;
    }
}

/// Records how a part of an edge changes the covered share of the pixels to the right. The edge's own pixel
/// lies only partly to the right, so the next pixel gets the rest of the change.
void Band::AddInPixel(int row, int column, float middle, float rise) {
    const auto at = static_cast<std::size_t>(row * _words * WordBits + column);
    // With rise 1 and middle 2.25, pixel 2 gets 0.75 and pixel 3 the other 0.25.
    const float later = rise * (middle - static_cast<float>(column));
    _changes[at] += rise - later;
    _changes[at + 1] += later;
    _crossed[at / WordBits] |= std::uint64_t{1} << at % WordBits;
    _crossed[(at + 1) / WordBits] |= std::uint64_t{1} << (at + 1) % WordBits;
}

void Band::FillRow(int row, const Patch& patch) {
    std::uint32_t* const pixels = _bitmap.Row(_top + row);
    float turns = 0;
    int from = 0;
    const auto fillUpTo = [&](int to) {
        const std::uint32_t cover = Cover(turns, patch.isEvenOdd);
        if (cover > 0 && from < to) patch.ink.Lay(pixels, _top + row, from, to, cover);
        from = to;
    };
    for (int word = 0; word < _words; ++word)
        for (std::uint64_t bits = std::exchange(_crossed[row * _words + word], 0); bits; bits &= bits - 1) {
            // Paints with the old sum before the change at this column is added. It also moves
            // `from` to this column, which the next line uses as its index.
            fillUpTo(word * WordBits + std::countr_zero(bits));
            turns += std::exchange(_changes[row * _words * WordBits + from], 0);
        }
    fillUpTo(_width);
}
