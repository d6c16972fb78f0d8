/*
 * Keeps two lists of cells, the free ones with a plain chip and the used ones, and moves a cell
 * from the first to the second when it is taken. The free list is built once, in the constructor,
 * and later changes on the board don't update it. Taking a cell leaves the board as it is: the
 * caller creates the bomb and passes it to `Put`.
 */
#include "gameplay/level/boosts/BombCells.h"

#include "config/items/Item.h"
#include "core/Utils.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipCommonView.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

#include <climits>

namespace {
// Squared, so that no root is needed: 25 is five cells straight ahead, or three across and four
// up.
constexpr int BestSquaredDistance = 25;

// Zero is the ideal. If the nearest used cell is 3 and 4 cells away, the result is |25 - 25| = 0,
// for a direct neighbour |1 - 25| = 24, and for six cells in a row |36 - 25| = 11. Without used
// cells all cells are equal, so the first choice is purely random.
int Misfit(const CellView& cell, const BombCells::List& used) {
    if (used.empty()) return 0;
    int nearest = INT_MAX;
    for (const auto& other : used) {
        const Vector2Int way = cell.Position() - other->Position();
        nearest = std::min(nearest, way.x * way.x + way.y * way.y);
    }
    return std::abs(nearest - BestSquaredDistance);
}
} // namespace

BombCells::List BombCells::AllPlain(const GridView& grid) {
    List cells;
    for (const auto& cell : grid.Cells())
        if (const auto* chip = As<ChipCommonView>(cell->Chip());
            chip && !chip->IsDestroyed() && !cell->ChipTop())
            cells.emplace_back(cell);
    return cells;
}

bool BombCells::IsTurnable(const Item& item) {
    return item.ModelId == Item::BOMB_LINEBOMB;
}

ChipType BombCells::KindOf(const Item& item) {
    if (!IsTurnable(item)) return item.ChipType();
    return Random::Share() > 0.5f ? ChipType::VERTICAL_BOMB : ChipType::HORIZONTAL_BOMB;
}

void BombCells::Put(ChipBaseView& bomb, CellView& cell) {
    ChipBaseView* replaced = cell.Chip();
    bomb.SetPosition(cell.Position());
    cell.SetChip(&bomb);
    // The old chip had to be remembered before `SetChip`, because the cell holds the bomb by now.
    if (replaced) replaced->Remove(0);
}

BombCells::BombCells(const GridView& grid, List used)
    : _free(AllPlain(grid))
    , _used(std::move(used)) {
    const GameStats& stats = *grid.Playfield()->Stats();
    // `AllPlain` lists just cells with a chip, so `Chip()` can't be null here.
    std::erase_if(_free, [&](const Ref<CellView>& cell) {
        return stats.GetGoalWithChip(cell->Chip()->Type(), grid.GridIndex());
    });
}

bool BombCells::IsFree(const CellView* cell) const {
    return std::ranges::find(_free, cell, &Ref<CellView>::Get) != _free.end();
}

void BombCells::Take(CellView* cell) {
    std::erase_if(_free, [=](const Ref<CellView>& free) { return free.Get() == cell; });
    _used.emplace_back(cell);
}

CellView* BombCells::TakeSpread() {
    std::vector<CellView*> best;
    int least = INT_MAX;
    for (const auto& cell : _free) {
        const int misfit = Misfit(*cell, _used);
        // Must come before `least` is lowered, or worse cells would stay in the list.
        if (misfit < least) best.clear();
        least = std::min(least, misfit);
        if (misfit == least) best.push_back(cell);
    }
    CellView* chosen = Utils::RandomElement(best);
    if (chosen) Take(chosen);
    return chosen;
}
