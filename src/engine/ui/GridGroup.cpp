/*
 * Turns the index of each child into a cell, and asks for the size that those cells need. Measure
 * and Place both count cells with CountAlong, so they follow the same rule. In a flexible grid the
 * number of rows depends on the current width, so the width must be settled before the height is
 * measured.
 */
#include "engine/ui/GridGroup.h"

#include "engine/scene/Object.h"

#include <algorithm>
#include <cmath>

COMPONENT_FIELDS(GridGroup, FIELD(_cellSize), FIELD(_spacing), FIELD(_constraint), FIELD(_constraintCount),
                 FIELD(_byColumns));

/// The number of rows for this many items, with `perLine` items in each. Used for columns, too.
static int LinesFor(int items, int perLine) {
    // Rounds up: 7 items with 3 in each line give (7 + 2) / 3 = 3 lines. The result is at least 1,
    // so Place can divide by it.
    return std::max((items + perLine - 1) / perLine, 1);
}

void GridGroup::SetConstraint(Constraint constraint, int count) {
    Change(_constraint, constraint);
    Change(_constraintCount, count);
}

int GridGroup::CountAlong(Axis axis, int items) const {
    const int fixed = std::max(_constraintCount, 1);
    const bool across = axis == Axis::Horizontal;
    if (_constraint == Constraint::FixedColumns) return across ? fixed : LinesFor(items, fixed);
    if (_constraint == Constraint::FixedRows) return across ? LinesFor(items, fixed) : fixed;
    const float step = _cellSize.x + _spacing.x;
    // There is one gap fewer than there are columns, so one spacing is added to the room: 320 wide
    // with cells of 100 and a spacing of 10 gives 330 / 110 = 3. The tiny extra keeps rounding
    // from losing a column that just fits.
    const int fitting =
        step > 0 ? static_cast<int>((Room(Axis::Horizontal) + _spacing.x + 0.001f) / step) : 1;
    const int columns = std::clamp(fitting, 1, std::max(items, 1));
    return across ? columns : LinesFor(items, columns);
}

float GridGroup::Length(Axis axis, int cells) const {
    const float count = static_cast<float>(cells);
    return count * Along(axis, _cellSize) + std::max(count - 1, 0.f) * Along(axis, _spacing);
}

WantedSize GridGroup::Measure(Axis axis, const std::vector<Object*>& items) const {
    const int count = static_cast<int>(items.size());
    const float padding = Margin().Sum(axis);
    if (count == 0) return WantedSize::Exactly(padding);
    if (_constraint != Constraint::Flexible || axis == Axis::Vertical)
        return WantedSize::Exactly(padding + Length(axis, CountAlong(axis, count)));
    // Prefers a nearly square grid: 10 items ask for 4 columns.
    const int square = static_cast<int>(std::ceil(std::sqrt(count)));
    return {padding + Length(axis, 1), padding + Length(axis, square)};
}

void GridGroup::Place(Axis axis, const std::vector<Object*>& items) {
    const int count = static_cast<int>(items.size());
    const Axis alongLine = _byColumns ? Axis::Vertical : Axis::Horizontal;
    const int perLine = CountAlong(alongLine, count);
    // Four items filled by columns, with three columns fixed, make 2 rows and use 2 columns. The
    // alignment shares out the room that these leave.
    const int used = axis == alongLine ? std::min(perLine, count) : LinesFor(count, perLine);
    const float start =
        Margin().Start(axis) + (Room(axis) - Length(axis, used)) * ShareBefore(Alignment(), axis);
    const float size = Along(axis, _cellSize), step = size + Along(axis, _spacing);
    for (int i = 0; i < count; ++i) {
        const int cell = axis == alongLine ? i % perLine : i / perLine;
        PlaceItem(*items[static_cast<std::size_t>(i)], axis, start + static_cast<float>(cell) * step, size);
    }
}
