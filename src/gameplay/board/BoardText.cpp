/*
 * Turns boards written as text into level data. `MakeLevel` builds a section column by column:
 * first the letters of `rows`, then the `incoming` rows above them. The single `cells` come last
 * and overwrite what is there. One table of letters serves both directions, `KindOf` and
 * `LetterOf`.
 */
#include "gameplay/board/BoardText.h"

#include "core/ChipKinds.h"
#include "core/ChipType.h"

namespace {
constexpr std::pair<char, ChipType> letters[] = {
    {'B', ChipType::BLUE},          {'G', ChipType::GREEN}, {'R', ChipType::RED},
    {'Y', ChipType::YELLOW},        {'P', ChipType::PINK},  {'-', ChipType::HORIZONTAL_BOMB},
    {'|', ChipType::VERTICAL_BOMB}, {'*', ChipType::TNT},   {'@', ChipType::LIGHTBALL},
    {'+', ChipType::PROPELLER},
};
} // namespace

ChipType BoardText::KindOf(char letter) {
    for (const auto& [known, kind] : letters)
        if (known == letter) return kind;
    return ChipType::UNDEFINED;
}

char BoardText::LetterOf(ChipType kind) {
    for (const auto& [letter, known] : letters)
        if (known == kind) return letter;
    return '?';
}

CellData BoardText::Cell(ChipType kind, int state, int param, CellData with) {
    const ChipLayer layer = ChipKind::Of(kind).place.layer;
    const std::size_t place = layer == ChipLayer::BOTTOM          ? CellData::BOTTOM_CHIP_ID
                              : layer == ChipLayer::TOP           ? CellData::TOP_CHIP_ID
                              : layer == ChipLayer::HIDDEN_BOTTOM ? CellData::HIDDEN_CHIP_ID
                                                                  : CellData::CHIP_ID;
    with.SetParam(place, static_cast<int>(kind));
    with.SetParam(place + 1, state);
    // A `param` of 0 keeps the one that `with` already has.
    if (param) with.SetParam(CellData::PARAM, param);
    return with;
}

// Needs at least one row, and no row, incoming ones included, may be shorter than the first, whose
// length is the width.
Keep<LevelData> BoardText::MakeLevel() const {
    auto level = Make<LevelData>();
    level->Id = 1;
    level->Move = moves;
    level->Goals = goals;
    LevelGridSmart section;
    section.Width = static_cast<int>(rows.front().size());
    section.Height = static_cast<int>(rows.size());
    section.HeightWithPredefined = section.Height + static_cast<int>(incoming.size());
    section.Grid.resize(rows.front().size());
    for (std::size_t x = 0; x < section.Grid.size(); ++x) {
        bool isTop = !incoming.empty();
        for (const std::string& row : rows) {
            CellDataPtr cell;
            if (row[x] != '#') {
                cell = std::make_shared<CellData>(CellData{static_cast<int>(KindOf(row[x]))});
                for (const auto& [sign, data] : signs)
                    if (sign == row[x]) *cell = data;
                // Only the first cell from the top that isn't a hole gets true, and only if there
                // are incoming rows. A FILL that came from `signs` is overwritten.
                cell->SetParam(CellData::FILL, std::exchange(isTop, false));
            }
            // Inserting at the front turns the order round, so that y = 0 is the lowest row: a
            // column with B above G becomes [G, B]. A hole is stored as null and still takes its
            // place.
            section.Grid[x].insert(section.Grid[x].begin(), cell);
        }
        // The last incoming row is appended first and so lies directly above the board.
        for (auto row = incoming.rbegin(); row != incoming.rend(); ++row)
            section.Grid[x].push_back(
                std::make_shared<CellData>(CellData{static_cast<int>(KindOf((*row)[x]))}));
    }
    for (const auto& [place, data] : cells)
        section.SetCell(place.x, place.y, std::make_shared<CellData>(data));
    level->Grid = {section};
    level->ParseGridListToRaw();
    return level;
}
