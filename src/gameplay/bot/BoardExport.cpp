/*
 * Describes the section in play in numbers, in two forms. `GetNeuralBotData` lists its chips, open
 * goals and possible moves, using `AddChipsOf` for each cell and `NumbersOfMoves` for the moves.
 * `GetNeuralMatrixBotData` builds planes of a fixed size with `PlaneOf`, one for each feature.
 * Both only read the board, and the order of the numbers and planes is part of the format.
 */
#include "gameplay/bot/BoardExport.h"

#include "core/Utils.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>

RECORD_FIELDS(BotDataNeural, KEY("entities", Entities), KEY("goals", Goals), KEY("move", Move),
              KEY("comb", AllCombinations), KEY("level", LevelId));
RECORD_FIELDS(BotDataNeuralMatrix, KEY("features", Features));

namespace {
constexpr int KindPlanes = 100;
/// The layers of a cell in the order in which their chips are listed, each with the number that the
/// prediction services use for it.
constexpr std::pair<ChipLayer, int> layers[] = {
    {ChipLayer::COMMON, 1}, {ChipLayer::TOP, 2}, {ChipLayer::BOTTOM, 0}, {ChipLayer::HIDDEN_BOTTOM, -1}};

void AddChipsOf(const CellView& cell, std::vector<BotCellDataNeural>& entities) {
    for (const auto& [layer, code] : layers) {
        const ChipBaseView* chip = cell.GetChip(layer);
        // A chip that covers several cells is met in each of them and is listed only at its lowest
        // x and y. A chip of 2 by 2 at (3, 4) is skipped at (4, 4), (3, 5) and (4, 5).
        if (!chip || cell.Position() != Vector2Int{chip->MinX(), chip->MinY()}) continue;
        // The order must match `BotCellDataNeural::Place`, since the numbers carry no names.
        entities.push_back({static_cast<int>(chip->Type()), chip->EffectiveState(), code, cell.X(), cell.Y(),
                            chip->Width(), chip->Height()});
    }
}

std::vector<int> NumbersOfMoves(const PlayfieldView& board) {
    std::vector<int> numbers;
    for (const CombinationPtr& move : board.CombinationFinder()->GetAllPossibleCombinations(board.Grid())) {
        // A move with only one cell uses it for both ends. A move with neither is left out.
        const CellView* from = move->FromCell ? move->FromCell : move->ToCell;
        const CellView* to = move->ToCell ? move->ToCell : move->FromCell;
        if (!from) continue;
        // A swap is listed in both directions. `AddOnce` keeps out repeats, such as the second
        // number of a move whose ends are the same cell.
        Utils::AddOnce(numbers, GridView::GetIndexFromCellsNew(from->Position(), to->Position()));
        Utils::AddOnce(numbers, GridView::GetIndexFromCellsNew(to->Position(), from->Position()));
    }
    return numbers;
}

template <class F>
BotDataNeuralMatrix::Plane PlaneOf(const GridView& section, F hasFeature) {
    // The plane starts with zeros at the size of the largest board, so places outside a smaller
    // section, and its empty cells, stay 0.
    BotDataNeuralMatrix::Plane plane(GamePlayConst::MAX_HEIGHT, std::vector<int>(GamePlayConst::MAX_WIDTH));
    for (const auto& cell : section.Cells())
        if (!cell->IsEmpty() && hasFeature(*cell))
            plane[static_cast<std::size_t>(cell->Y())][static_cast<std::size_t>(cell->X())] = 1;
    return plane;
}
} // namespace

BotDataNeural BoardExport::GetNeuralBotData(const PlayfieldView& board) {
    const GridView& section = *board.Grid();
    const GameStats& stats = *board.Stats();
    BotDataNeural data;
    for (int y = 0; y < section.Height(); ++y)
        for (int x = 0; x < section.Width(); ++x) AddChipsOf(*section.GetCell({x, y}), data.Entities);
    for (const GameGoal* goal : stats.GetGoalsForGrid(section.GridIndex()))
        if (goal->CountLeft() > 0)
            data.Goals.push_back({static_cast<int>(goal->ChipType), goal->CountLeft()});
    data.Move = stats.MovesSpent() + 1;
    data.AllCombinations = NumbersOfMoves(board);
    data.LevelId = stats.LevelId();
    return data;
}

BotDataNeuralMatrix BoardExport::GetNeuralMatrixBotData(const PlayfieldView& board) {
    const GridView& section = *board.Grid();
    BotDataNeuralMatrix data;
    // Kind 1 goes to index 0 and kind 100 to index 99. The plane of existing cells follows at
    // index 100 and that of the goals at 101, so changing `KindPlanes` shifts both.
    for (int kind = 1; kind <= KindPlanes; ++kind)
        data.Features.push_back(PlaneOf(section, [kind](const CellView& cell) {
            return cell.GetChipOfType(static_cast<ChipType>(kind));
        }));
    data.Features.push_back(PlaneOf(section, [](const CellView&) { return true; }));
    // Marks chips of any open goal in `Goals`, while the list form above takes only the goals of
    // this section.
    data.Features.push_back(PlaneOf(section, [&](const CellView& cell) {
        return std::ranges::any_of(board.Stats()->Goals(), [&](const auto& goal) {
            return !goal->IsCompleted() && cell.GetChipOfType(goal->ChipType);
        });
    }));
    return data;
}
