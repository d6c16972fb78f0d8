#include "gameplay/board/CheckMoveEfficiencyHelper.h"

#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipTNTBombView.h"

#include <algorithm>
#include <bitset>

namespace {
constexpr int PointsForHit = 100;
constexpr int PointsForBomb = 10;
constexpr int PointsForShape = 10;

int PointsForPair(CombinationType pair) {
    switch (pair) {
    case CombinationType::BOMB_LINE_TNT_COMBINATION:
    case CombinationType::BOMB_TNT_TNT_COMBINATION:
        return 200;
    case CombinationType::BOMB_LIGHT_TNT_COMBINATION:
    case CombinationType::BOMB_LIGHT_LINE_COMBINATION:
    case CombinationType::BOMB_LIGHT_PROPELLER_COMBINATION:
    case CombinationType::BOMB_LIGHT_LIGHT_COMBINATION:
        return 1000;
    case CombinationType::BOMB_PROPELLER_TNT_COMBINATION:
        return 500;
    case CombinationType::BOMB_PROPELLER_LINE_HORIZONTAL_COMBINATION:
    case CombinationType::BOMB_PROPELLER_LINE_VERTICAL_COMBINATION:
        return 100;
    default:
        return 20;
    }
}

/// The board as the swap of a move would leave it.
class SwappedBoard {
public:
    explicit SwappedBoard(const Combination& move)
        : _from(move.FromCell)
        , _to(move.ToCell) {}

    bool IsSwapped() const { return _from && _to; }
    ChipBaseView* At(const CellView* cell) const {
        if (IsSwapped() && cell == _from) return _to->Chip();
        if (IsSwapped() && cell == _to) return _from->Chip();
        return cell->Chip();
    }
    CellView* CellOf(const ChipBaseView& chip) const {
        if (IsSwapped() && _from->Chip() == &chip) return _to;
        if (IsSwapped() && _to->Chip() == &chip) return _from;
        return chip.Cell();
    }

private:
    CellView* _from;
    CellView* _to;
};

/// Cells in the order they were added, each once.
class CellSet {
public:
    void Add(CellView* cell) {
        if (!cell) return;
        const auto place = static_cast<std::size_t>(cell->X() * GamePlayConst::MAX_HEIGHT + cell->Y());
        if (_known[place]) return;
        _known[place] = true;
        cells.push_back(cell);
    }
    std::vector<CellView*> cells;

private:
    std::bitset<GamePlayConst::MAX_WIDTH * GamePlayConst::MAX_HEIGHT> _known;
};

bool FeelsNeighbour(const CellView& cell, const ChipBaseView* mainChip, ChipType taken) {
    const auto feels = [taken](const ChipBaseView* chip) {
        return chip && chip->OnNearCollectAvailable(taken);
    };
    return feels(mainChip) || feels(cell.ChipBottom()) || feels(cell.ChipTop());
}

void AddBlast(const GridView& grid, const ChipBaseView& bomb, Vector2Int place, CellSet& set) {
    Vector2Int from = place, to = place;
    switch (bomb.Type()) {
    case ChipType::HORIZONTAL_BOMB:
        from.x = 0, to.x = grid.Width() - 1;
        break;
    case ChipType::VERTICAL_BOMB:
        from.y = 0, to.y = grid.Height() - 1;
        break;
    case ChipType::TNT: {
        const int force = static_cast<const ChipTNTBombView&>(bomb).Force;
        from = place - Vector2Int{force, force}, to = place + Vector2Int{force, force};
        break;
    }
    default:
        return;
    }
    for (int x = from.x; x <= to.x; ++x)
        for (int y = from.y; y <= to.y; ++y) set.Add(grid.GetCell({x, y}));
}
} // namespace

std::vector<CellView*>
CheckMoveEfficiencyHelper::GetAffectedCellsByCombination(const Combination& combination) {
    const SwappedBoard board(combination);
    CellSet set;
    if (board.IsSwapped())
        for (const auto& chip : combination.Chips) set.Add(board.CellOf(*chip));
    else
        set.Add(combination.FromCell ? combination.FromCell : combination.ToCell);
    if (set.cells.empty()) return {};

    const GridView& grid = *set.cells.front()->Grid();
    for (std::size_t i = 0, count = set.cells.size(); i < count; ++i) {
        const ChipBaseView* taken = board.At(set.cells[i]);
        if (!taken) continue;
        for (const Vector2Int step : CellView::NEAR_CELLS) {
            CellView* cell = grid.GetCell(set.cells[i]->Position() + step);
            if (cell && FeelsNeighbour(*cell, board.At(cell), taken->Type())) set.Add(cell);
        }
    }
    for (std::size_t i = 0, count = set.cells.size(); i < count; ++i)
        if (const ChipBaseView* chip = board.At(set.cells[i]))
            AddBlast(grid, *chip, set.cells[i]->Position(), set);
    return std::move(set.cells);
}

int CheckMoveEfficiencyHelper::GetCombinationEffectivity(const Combination& combination,
                                                         const Scores& cellsEffectivity) {
    const auto hasBomb = [](const CellView* cell) {
        return cell && cell->Chip() && cell->Chip()->IsCollectOnClick();
    };
    const bool fromBomb = hasBomb(combination.FromCell), toBomb = hasBomb(combination.ToCell);
    int score = 0;
    const GridView* grid = nullptr;
    for (const CellView* cell : GetAffectedCellsByCombination(combination)) {
        grid = cell->Grid();
        score +=
            PointsForHit * cellsEffectivity[static_cast<std::size_t>(cell->X() * grid->Height() + cell->Y())];
    }
    if (fromBomb && toBomb)
        score += PointsForPair(combination.Type);
    else if (fromBomb || toBomb)
        score += PointsForBomb;
    if (combination.Type >= CombinationType::MATCH4_ROW && combination.Type <= CombinationType::MATCH5)
        score += PointsForShape * static_cast<int>(combination.Type);
    // Lower moves stir up more.
    if (grid && combination.MainCell) score += (grid->Height() - combination.MainCell->Y()) / 2;
    return score;
}
