/*
 * Breaks the children into rows and places them, one axis at a time. Measure and Place both get
 * their rows from Rows; for heights, both pass the horizontal room, so that the measured height
 * fits the rows that are placed. Widths therefore have to be settled before the vertical axis is
 * handled.
 */
#include "engine/ui/AutoFlowLayout.h"

#include "engine/scene/Object.h"
#include "engine/ui/Layouts.h"

#include <algorithm>
#include <limits>

COMPONENT_FIELDS(AutoFlowLayout, FIELD(_spacing), FIELD(_fixedRows), FIELD(_fixedRowsCount),
                 FIELD(_constrainChildrenCount));

std::vector<AutoFlowLayout::Row> AutoFlowLayout::Rows(Axis axis, const std::vector<Object*>& items,
                                                      float width) const {
    std::size_t most = _constrainChildrenCount > 0 ? static_cast<std::size_t>(_constrainChildrenCount)
                                                   : std::numeric_limits<std::size_t>::max();
    if (_fixedRows) {
        const auto rows = static_cast<std::size_t>(std::max(_fixedRowsCount, 1));
        // Divides and rounds up: 7 children in 3 rows give (7 + 2) / 3 = 3 per row, so 3, 3 and 1.
        // With 4 children it is 2 per row, which fills only two rows.
        most = std::max<std::size_t>((items.size() + rows - 1) / rows, 1);
        width = std::numeric_limits<float>::infinity();
    }
    std::vector<Row> rows;
    for (std::size_t i = 0; i < items.size(); ++i) {
        // Heights are only asked for when widths are settled, because the height of a text depends on its
        // width.
        const Vector2 size{Layouts::OwnSize(*items[i], Axis::Horizontal),
                           axis == Axis::Vertical ? Layouts::OwnSize(*items[i], axis) : 0};
        // A child wider than the whole width still gets a row, because a new row takes its first
        // child unchecked. The small tolerance keeps rounding errors from breaking a row that just
        // fits.
        if (rows.empty() || rows.back().end - rows.back().begin >= most ||
            rows.back().size.x + _spacing.x + size.x > width + 0.001f)
            rows.push_back({i, i, {-_spacing.x, 0}});
        // The row's width starts at minus one spacing, which cancels the spacing added before the
        // first child. With spacing 10, widths 50 and 30 give 50, then 90.
        Row& row = rows.back();
        row.end = i + 1;
        row.size = {row.size.x + _spacing.x + size.x, std::max(row.size.y, size.y)};
    }
    return rows;
}

WantedSize AutoFlowLayout::Measure(Axis axis, const std::vector<Object*>& items) const {
    const float padding = Margin().Sum(axis);
    if (axis == Axis::Horizontal) {
        float widest = 0;
        for (const Row& row : Rows(axis, items, std::numeric_limits<float>::infinity()))
            widest = std::max(widest, row.size.x);
        // The smallest width is the padding alone, since rows can break; the preferred one leaves
        // the width unlimited.
        return {padding, padding + widest};
    }
    float height = 0;
    for (const Row& row : Rows(axis, items, Room(Axis::Horizontal)))
        height += row.size.y + (height > 0 ? _spacing.y : 0);
    return WantedSize::Exactly(padding + height);
}

void AutoFlowLayout::Place(Axis axis, const std::vector<Object*>& items) {
    const std::vector<Row> rows = Rows(axis, items, Room(Axis::Horizontal));
    const float share = ShareBefore(Alignment(), axis);
    const float room = Room(axis);
    float top = Margin().top;
    // Measure includes the margins, so they are taken off again. With room 100, rows 60 high and a
    // share of 0.5, the rows start 20 lower.
    if (axis == Axis::Vertical) top += (room - (Measure(axis, items).preferred - Margin().Sum(axis))) * share;
    for (const Row& row : rows) {
        float left = Margin().left + (room - row.size.x) * share;
        for (std::size_t i = row.begin; i < row.end; ++i) {
            const float size = Layouts::OwnSize(*items[i], axis);
            if (axis == Axis::Vertical) {
                // A child lower than its row is aligned within the row by the same share.
                PlaceItem(*items[i], axis, top + (row.size.y - size) * share, size);
                continue;
            }
            PlaceItem(*items[i], axis, left, size);
            left += size + _spacing.x;
        }
        top += row.size.y + _spacing.y;
    }
}
