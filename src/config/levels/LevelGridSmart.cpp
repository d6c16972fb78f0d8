/*
 * Gives access to the cells of one section and counts the chips in them. Positions are checked
 * against the stored columns, not against `Width` and `Height`, so rows above the board can be
 * reached and are included in the counts.
 */
#include "config/levels/LevelGridSmart.h"

#include <algorithm>

RECORD_FIELDS(LevelGridSmart, KEY("w", Width), KEY("h", Height), KEY("hp", HeightWithPredefined),
              KEY("g", Grid));

namespace {
// Skips holes, so `action` can use its cell without a null check. It can't stop the walk early.
template <class F>
void ForEachCell(const LevelGridSmart& section, F&& action) {
    for (const auto& column : section.Grid)
        for (const CellDataPtr& cell : column)
            if (cell) action(*cell);
}
} // namespace

// Columns may differ in length, so `y` is checked against its own column, after `x` is known to be
// valid.
bool LevelGridSmart::Holds(int x, int y) const {
    return x >= 0 && y >= 0 && x < static_cast<int>(Grid.size()) &&
           y < static_cast<int>(Grid[static_cast<std::size_t>(x)].size());
}

CellDataPtr LevelGridSmart::GetCell(int x, int y) const {
    return Holds(x, y) ? Grid[static_cast<std::size_t>(x)][static_cast<std::size_t>(y)] : nullptr;
}

void LevelGridSmart::SetCell(int x, int y, CellDataPtr cell) {
    if (Holds(x, y)) Grid[static_cast<std::size_t>(x)][static_cast<std::size_t>(y)] = std::move(cell);
}

int LevelGridSmart::ChipsCount(ChipType type) const {
    int count = 0;
    ForEachCell(*this, [&](const CellData& cell) { count += cell.HasChipType(type); });
    return count;
}

bool LevelGridSmart::HasChip(std::span<const ChipType> types) const {
    return std::ranges::any_of(types, [this](ChipType type) { return HasChip(type); });
}

// Compares the main item only, so a kind that ChipsCount finds in another layer may add nothing
// here.
int LevelGridSmart::ChipsParamsCount(ChipType type, int (*converter)(int)) const {
    int sum = 0;
    ForEachCell(*this, [&](const CellData& cell) {
        if (cell.ItemId() == static_cast<int>(type))
            sum += converter ? converter(cell.Param()) : cell.Param();
    });
    return sum;
}

bool LevelGridSmart::HasBlind() const {
    bool found = false;
    ForEachCell(*this, [&](const CellData& cell) { found = found || cell.IsBlind(); });
    return found;
}
