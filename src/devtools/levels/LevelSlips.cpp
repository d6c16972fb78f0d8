/*
 * Looks through each section of a level for painting mistakes and lists them as sentences for the
 * person at the editor. `Find` hands every section to three searches that share one list, so the
 * slips stand section by section. Nothing in the level is changed.
 */
#include "devtools/levels/LevelSlips.h"

#include "core/ChipType.h"
#include "engine/data/EnumText.h"
#include "foundation/Format.h"

#include <algorithm>

namespace {
using enum ChipType;
using Slips = std::vector<std::string>;

void FindInGoals(const std::vector<LevelGoal>& goals, const std::string& where, Slips& slips) {
    // This is also true for an empty list, so a section without goals is reported too.
    if (std::ranges::all_of(goals, [](const LevelGoal& goal) {
            // A bonus level has a goal for coins, but without a number.
            return goal.ChipCount() == 0 && goal.Id() != MONEY;
        }))
        slips.push_back("There is no goal" + where + ": it would be won at once.");
    // Counts from this goal to the end, and reports only when exactly two are left. Three equal
    // goals give counts of 3, 2 and 1, so the kind is named once.
    for (auto goal = goals.begin(); goal != goals.end(); ++goal)
        if (std::ranges::count(goal, goals.end(), goal->Id(), &LevelGoal::Id) == 2)
            slips.push_back(Format("{} is twice among the goals{}.", EnumText(goal->Id()), where));
}

/// Finds columns whose highest cell makes no new chips, so that cells at the top of the column may stay
/// empty.
void FindDryColumns(const LevelGridSmart& grid, const std::string& where, Slips& slips) {
    std::string columns;
    bool hasCells = false;
    for (int x = 0; x < grid.Width; ++x) {
        // Searches downwards from the highest row, as y grows upwards. A column without cells ends
        // at -1 and isn't called dry.
        int top = grid.Height - 1;
        while (top >= 0 && !grid.GetCell(x, top)) --top;
        hasCells |= top >= 0;
        if (top >= 0 && !grid.GetCell(x, top)->FillType())
            columns += Format("{}{}:{}", columns.empty() ? "" : ", ", x, top);
    }
    if (!hasCells) slips.push_back("There are no cells" + where + ".");
    if (!columns.empty())
        slips.push_back(Format(
            "No new chips come into the columns below {}{}: paint these with \"Cell that makes new chips\".",
            columns, where));
}

/// Finds plates and sushi that don't stand on their shelf, and shelves of the same kind that touch each
/// other. All tiles of a shelf have the same number.
void FindOddShelves(const LevelGridSmart& grid, const std::string& where, Slips& slips) {
    constexpr std::pair<ChipType, ChipType> shelves[] = {{PLATE, PLATE_SHELF}, {SUSHI, SUSHI_CONVEYOR}};
    // Unlike the search for dry columns, this one includes the predefined rows above the visible
    // grid.
    for (const auto& [chip, shelf] : shelves)
        for (int x = 0; x < grid.Width; ++x)
            for (int y = 0; y < grid.HeightWithPredefined; ++y) {
                const auto isShelf = [kind = static_cast<int>(shelf)](const CellDataPtr& cell) {
                    return cell && cell->BottomItemId() == kind;
                };
                const CellDataPtr cell = grid.GetCell(x, y);
                if (cell && cell->ItemId() == static_cast<int>(chip) && !isShelf(cell))
                    slips.push_back(
                        Format("{} at {}:{}{} lacks its {}.", EnumText(chip), x, y, where, EnumText(shelf)));
                if (!isShelf(cell)) continue;
                // Looks only to the right and up, so that each touching pair is reported once.
                // Empty neighbours are sorted out by `isShelf`.
                for (const CellDataPtr& next : {grid.GetCell(x + 1, y), grid.GetCell(x, y + 1)})
                    if (isShelf(next) && next->BottomItemState() != cell->BottomItemState())
                        slips.push_back(Format(
                            "{} {} at {}:{}{} touches number {}: State says which one it is.",
                            EnumText(shelf), cell->BottomItemState(), x, y, where, next->BottomItemState()));
            }
}
} // namespace

Slips LevelSlips::Find(const LevelData& level) {
    Slips slips;
    for (int index = 0; index < std::ssize(level.Grid); ++index) {
        // Sections are named only if there are several.
        const std::string where = level.Grid.size() > 1 ? Format(" of section {}", index) : "";
        FindInGoals(level.GetGoals(index), where, slips);
        FindDryColumns(*level.GetGridSmartData(index), where, slips);
        FindOddShelves(*level.GetGridSmartData(index), where, slips);
    }
    return slips;
}
