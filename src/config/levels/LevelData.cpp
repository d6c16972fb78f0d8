/*
 * Converts a level between one stored grid and a list of separate sections, and answers questions
 * about its cells, goals and difficulty. ParseGrid cuts `GridRaw` at its border rows, and the cell
 * queries read the resulting `Grid` alone. After a change to `GridRaw` or `Height` the grid must
 * therefore be parsed again, and after a change to the sections ParseGridListToRaw must run before
 * the level is written or cloned, or the change is lost. Difficulty isn't part of the level's own
 * data: it is looked up by `Id` in the static tables and then used as an index into the settings.
 */
#include "config/levels/LevelData.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/levels/LevelProbs.h"
#include "config/levels/LevelSizes.h"
#include "core/ChipType.h"
#include "core/Game.h"
#include "core/Util.h"

#include <algorithm>

// `Grid` and `IsFromProgress` have no key here. The sections are rebuilt from "g" and "h" by
// AfterRead, so both values must be read before it runs.
RECORD_FIELDS(LevelData, KEY("id", Id).OmitDefault(), KEY("m", Move).OmitDefault(),
              KEY("w", Width).OmitDefault(), KEY("h", Height).OmitDefault(),
              KEY("hp", HeightWithPredefined).OmitDefault(), KEY("g", GridRaw), KEY("t", Goals),
              KEY("r", Groups), KEY("chs", Hash).OmitDefault(), KEY("ver", Version).OmitDefault(),
              KEY("IQ", LastBotIQ).OmitDefault(), KEY("bot", LastBotType).OmitDefault(),
              KEY("p_easy", LastEasyPort).OmitDefault(), KEY("p_med", LastMediumPort).OmitDefault(),
              KEY("p_hard", LastHardPort).OmitDefault(), KEY("tm", TimeLevel).OmitDefault(),
              KEY("wr", WinRates), KEY("scrll", IsScroll).OmitDefault());

// Walks the rows from the bottom up and closes a section at each first border of a pair. The
// result has at least one section, even for an empty grid, because the last one is added after the
// loop.
std::vector<LevelGridSmart> LevelData::ParseGrid(const LevelGridSmart::Columns& gridRaw, int height) {
    const std::size_t width = gridRaw.size();
    // The first column decides how many rows are read. Shorter columns are allowed, which is why
    // each access below checks the column's own size.
    const std::size_t rows = gridRaw.empty() ? 0 : gridRaw.front().size();
    std::vector<LevelGridSmart> sections;
    LevelGridSmart section;
    // Assigning a fresh value also makes `section` usable again after it was moved from. The
    // columns must exist before the loop appends cells to them by index.
    const auto begin = [&] {
        section = {};
        section.Width = static_cast<int>(width);
        section.Grid.resize(width);
    };
    // One border cell in any column is enough to make the whole row a border.
    const auto isBorder = [&](std::size_t row) {
        return std::ranges::any_of(gridRaw, [row](const LevelGridSmart::Column& column) {
            return row < column.size() && column[row] && column[row]->IsBorder();
        });
    };

    begin();
    bool betweenSections = false;
    for (std::size_t row = 0; row < rows; ++row) {
        if (isBorder(row)) {
            // Borders come in pairs: the first closes the section below, the second ends the gap.
            // Rows between them are dropped whatever they hold.
            if (!betweenSections) {
                section.HeightWithPredefined = section.Height;
                sections.push_back(std::move(section));
                begin();
            }
            betweenSections = !betweenSections;
            continue;
        }
        if (betweenSections) continue;
        for (std::size_t x = 0; x < width; ++x)
            if (row < gridRaw[x].size()) section.Grid[x].push_back(gridRaw[x][row]);
        // `height` counts rows of the whole raw grid, borders and gaps included. With a height of
        // 28, row 27 still belongs to the board, while row 28 is stored in the top section without
        // raising its `Height`.
        if (static_cast<int>(row) < height) ++section.Height;
    }
    section.HeightWithPredefined =
        section.Grid.empty() ? section.Height : static_cast<int>(section.Grid.front().size());
    sections.push_back(std::move(section));
    return sections;
}

// Stacks the sections into one grid, the reverse of ParseGrid. The lowest section sets the width:
// GetCell yields null outside a section, so narrower ones are filled up with holes and wider ones
// are cut. Without sections, the raw grid and sizes stay as they are.
void LevelData::ParseGridListToRaw() {
    if (Grid.empty()) return;
    Width = Grid.front().Width;
    GridRaw.assign(static_cast<std::size_t>(Width), {});
    // Each call adds one cell to every column, which keeps the columns equally long.
    const auto addRow = [this](auto&& cellOf) {
        for (int x = 0; x < Width; ++x) GridRaw[static_cast<std::size_t>(x)].push_back(cellOf(x));
    };
    const auto addBorder = [&] {
        addRow([](int) {
            auto cell = std::make_shared<CellData>();
            cell->SetParam(CellData::CELL_TYPE, CellData::BORDER_PARAM);
            return cell;
        });
    };

    Height = 0;
    for (std::size_t i = 0; i < Grid.size(); ++i) {
        const LevelGridSmart& section = Grid[i];
        const bool last = i + 1 == Grid.size();
        const int stored = section.Grid.empty() ? 0 : static_cast<int>(section.Grid.front().size());
        // Only the top section may bring rows from above its board. In a lower one, ParseGrid
        // would take them for rows of the board.
        const int rows = std::min(stored, last ? section.HeightWithPredefined : section.Height);
        for (int row = 0; row < rows; ++row) addRow([&](int x) { return section.GetCell(x, row); });
        if (last) {
            // At this point `Height` is the number of rows below the top section, so it has to be
            // used before the next line raises it. Take a lower section of 9 rows and a top one
            // with 9 rows on the board and 12 in all: the lower part takes 9 + 8 + 2 = 19 rows,
            // which gives a `Height` of 28 and a `HeightWithPredefined` of 31.
            HeightWithPredefined = Height + section.HeightWithPredefined;
            Height += section.Height;
            return;
        }
        addBorder();
        for (int row = 0; row < LevelSizes::GRID_SPACE_HEIGHT; ++row)
            addRow([](int) { return CellDataPtr(); });
        addBorder();
        Height += section.Height + LevelSizes::GRID_SPACE_HEIGHT + 2;
    }
}

// Copying `GridRaw` copies pointers, so both levels share their cell objects. SetCell on the clone
// leaves this level alone, but a cell changed in place changes in both. Sections are parsed anew
// from the raw grid, so `Height` must be copied before that.
Keep<LevelData> LevelData::Clone() const {
    auto copy = Make<LevelData>();
    copy->Id = Id;
    copy->Move = Move;
    copy->Width = Width;
    copy->Height = Height;
    copy->HeightWithPredefined = HeightWithPredefined;
    copy->Hash = Hash;
    copy->Version = Version;
    copy->TimeLevel = TimeLevel;
    copy->IsFromProgress = IsFromProgress;
    copy->LastBotIQ = LastBotIQ;
    copy->IsScroll = IsScroll;
    copy->WinRates = WinRates;
    copy->GridRaw = GridRaw;
    copy->Goals = Goals;
    copy->Groups = Groups;
    copy->ParseRawGrid();
    return copy;
}

// The other methods that take a section index rely on this check, and answer null, zero or false
// for a bad index. The pointer leads into `Grid` and is invalid once the level is parsed again.
const LevelGridSmart* LevelData::GetGridSmartData(int index) const {
    return index >= 0 && index < static_cast<int>(Grid.size()) ? &Grid[static_cast<std::size_t>(index)]
                                                               : nullptr;
}

const LevelGridSmart::Columns* LevelData::GetGrid(int index) const {
    const LevelGridSmart* section = GetGridSmartData(index);
    return section ? &section->Grid : nullptr;
}

CellDataPtr LevelData::GetCell(int x, int y, int gridIndex) const {
    const LevelGridSmart* section = GetGridSmartData(gridIndex);
    return section ? section->GetCell(x, y) : nullptr;
}

// Replaces the pointer in `Grid` only; `GridRaw` keeps the old cell until ParseGridListToRaw. A
// position or index outside the level is ignored.
void LevelData::SetCell(int x, int y, int gridIndex, CellDataPtr cell) {
    if (GetGridSmartData(gridIndex)) Grid[static_cast<std::size_t>(gridIndex)].SetCell(x, y, std::move(cell));
}

int LevelData::ChipsCount(ChipType type) const {
    int count = 0;
    for (const LevelGridSmart& section : Grid) count += section.ChipsCount(type);
    return count;
}

int LevelData::ChipsCount(ChipType type, int gridIndex) const {
    const LevelGridSmart* section = GetGridSmartData(gridIndex);
    return section ? section->ChipsCount(type) : 0;
}

// Adds up separate counts, so a cell that holds two of the listed kinds counts twice.
int LevelData::ChipsCount(std::span<const ChipType> types, int gridIndex) const {
    int count = 0;
    for (const ChipType type : types) count += ChipsCount(type, gridIndex);
    return count;
}

int LevelData::ChipsParamsCount(ChipType type, int gridIndex, int (*converter)(int)) const {
    const LevelGridSmart* section = GetGridSmartData(gridIndex);
    return section ? section->ChipsParamsCount(type, converter) : 0;
}

bool LevelData::HasBlind(int gridIndex) const {
    const LevelGridSmart* section = GetGridSmartData(gridIndex);
    return section && section->HasBlind();
}

bool LevelData::HasChip(std::span<const ChipType> types) const {
    return std::ranges::any_of(types, [this](ChipType type) { return HasChip(type); });
}

// A group's `Probability` isn't looked at, so a kind counts even if its group has a weight of
// zero.
bool LevelData::HasFallingChip(ChipType type) const {
    return std::ranges::any_of(Groups, [type](const LevelChipGroup& group) {
        return group.CanFall() && Util::Has(group.Chips, type);
    });
}

bool LevelData::HasFallingChip(std::span<const ChipType> types) const {
    return std::ranges::any_of(types, [this](ChipType type) { return HasFallingChip(type); });
}

// The result follows the order of the enum's name list, not the order on the board. Each kind may
// cost a scan of all sections.
std::vector<ChipType> LevelData::GetAllUniqChipTypes() const {
    std::vector<ChipType> types;
    for (const auto& [value, name] : EnumNames<ChipType>::List())
        if (const auto type = static_cast<ChipType>(value); HasChip(type) || HasFallingChip(type))
            types.push_back(type);
    return types;
}

std::vector<LevelGoal> LevelData::GetGoals(int gridIndex) const {
    std::vector<LevelGoal> goals;
    std::copy_if(Goals.begin(), Goals.end(), std::back_inserter(goals),
                 [=](const LevelGoal& goal) { return goal.GridIndex() == gridIndex; });
    return goals;
}

bool LevelData::HasGoal(ChipType type) const {
    return std::ranges::any_of(Goals, [=](const LevelGoal& goal) { return goal.Id() == type; });
}

bool LevelData::IsBonusLevel() const {
    return HasGoal(ChipType::MONEY);
}

bool LevelData::HasChipInGoals(ChipType type, int gridIndex) const {
    return std::ranges::any_of(
        Goals, [=](const LevelGoal& goal) { return goal.Id() == type && goal.GridIndex() == gridIndex; });
}

// --- Difficulty, as the configuration's tables have it ---

namespace {
// Falls back to default factors while there are no settings, and for a difficulty beyond the
// table. A negative number becomes a huge index in the cast, so the same check catches it.
const LevelDifficultyFactors& FactorsOf(LevelDifficulty difficulty) {
    static const LevelDifficultyFactors none;
    const auto i = static_cast<std::size_t>(difficulty);
    const Settings* settings = Game::Settings;
    return settings && i < settings->LevelDifficultyFactors.size() ? settings->LevelDifficultyFactors[i]
                                                                   : none;
}
} // namespace

bool LevelData::IsTutorLevel() const {
    const LevelProb* known = StaticData::Find(&StaticData::LevelProbs, Id);
    return known && known->IsTutor;
}
LevelDifficulty LevelData::Difficulty() const {
    const LevelProb* known = StaticData::Find(&StaticData::LevelProbs, Id);
    return known ? known->Difficulty : LevelDifficulty::Medium;
}
// A level object that was asked before the player joined a league goes on giving its old answer. A
// clone asks again, as Clone doesn't copy the kept value.
LevelDifficulty LevelData::GameDifficulty() const {
    if (!_gameDifficulty) _gameDifficulty = IsPlayerInLeague() ? LevelDifficulty::Event : Difficulty();
    return *_gameDifficulty;
}
const LevelDifficultyFactors& LevelData::DifficultyFactors() const {
    return FactorsOf(Difficulty());
}
const LevelDifficultyFactors& LevelData::GameDifficultyFactors() const {
    return FactorsOf(GameDifficulty());
}

float LevelData::MaxWinRateByDifficulty() const {
    return DifficultyFactors().MaxWinRate;
}
