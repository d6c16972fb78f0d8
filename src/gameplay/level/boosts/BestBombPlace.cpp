/*
 * Finds the cells where a bomb from a booster would do the most good. `Find` tries three stages in
 * turn: beside a light ball, beside another bomb, and alone. A later stage runs only if the
 * earlier ones gave no cells. The scores add up the worth of the cells that a blast would hit, as
 * the grid's efficiency helper rates them.
 */
#include "gameplay/level/boosts/BestBombPlace.h"

#include "config/items/Item.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/level/boosts/BombCells.h"

#include <algorithm>
#include <numeric>

namespace {
// A radius counts cells to each side of the centre, so 2 gives a square of 5 by 5 and 4 gives one
// of 9 by 9.
constexpr int TntRadius = 2, DoubleTntRadius = 4;
constexpr std::size_t PropellersOfAPair = 3;
// The order settles ties, because `Find` replaces its best result only by a higher score. The
// light ball isn't listed, since `Find` deals with it before.
constexpr ChipType Partners[] = {ChipType::TNT, ChipType::HORIZONTAL_BOMB, ChipType::VERTICAL_BOMB,
                                 ChipType::PROPELLER};

bool IsLine(ChipType kind) {
    return kind == ChipType::HORIZONTAL_BOMB || kind == ChipType::VERTICAL_BOMB;
}

// Counts steps along rows and columns, so a diagonal neighbour is 2 steps away, not 1.
int Steps(Vector2Int a, Vector2Int b) {
    return std::abs(a.x - b.x) + std::abs(a.y - b.y);
}
} // namespace

// Keeps all cells that share the best score. If 5 is the best so far, another 5 is added, a 4 is
// ignored, and a 6 drops the former cells.
void BestBombPlace::Found::Consider(CellView* cell, int cellScore) {
    if (cellScore > score) cells.clear();
    score = std::max(score, cellScore);
    if (cellScore == score) cells.push_back(cell);
}

BestBombPlace::BestBombPlace(const GridView& grid, const BombCells& candidates)
    : _grid(grid)
    , _candidates(candidates)
    , _worth(grid.EfficiencyHelper().GetCellsEffectivity()) {}

BestBombPlace::Found BestBombPlace::Find(const Item& item) const {
    Found best{item.ChipType()};
    // Free cells beside a light ball win without any scoring, and a cell that touches two light
    // balls is listed twice.
    for (const auto& [ball, neighbour] : Neighbours(ChipType::LIGHTBALL)) best.cells.push_back(neighbour);
    if (!best.cells.empty()) return best;

    std::vector<ChipType> kinds{item.ChipType()};
    // A turnable item is tried in both directions, and the `Found` that wins tells by its kind
    // which one to use.
    if (BombCells::IsTurnable(item)) kinds = {ChipType::HORIZONTAL_BOMB, ChipType::VERTICAL_BOMB};
    const auto keepBetter = [&](Found found) {
        if (found.score > best.score) best = std::move(found);
    };
    for (const ChipType partner : Partners)
        for (const ChipType kind : kinds) keepBetter(BesidePartner(kind, partner));
    // A pair is preferred even where the bomb alone would score higher.
    if (!best.cells.empty()) return best;

    for (const ChipType kind : kinds) keepBetter(Alone(kind));
    // A place that hits nothing of worth is no place at all, so the caller must expect an empty
    // list.
    if (best.score < 1) best.cells.clear();
    return best;
}

std::vector<std::pair<CellView*, CellView*>> BestBombPlace::Neighbours(ChipType partner) const {
    std::vector<std::pair<CellView*, CellView*>> pairs;
    for (const auto& cell : _grid.Cells())
        if (cell->Chip() && cell->Chip()->Type() == partner)
            for (CellView* neighbour : cell->GetAllNearCashed())
                if (_candidates.IsFree(neighbour)) pairs.emplace_back(cell, neighbour);
    return pairs;
}

BestBombPlace::Found BestBombPlace::BesidePartner(ChipType kind, ChipType partner) const {
    Found found{kind};
    // Each pair is scored at both of its cells, and the better score counts for the free one.
    for (const auto& [cell, neighbour] : Neighbours(partner))
        found.Consider(neighbour, std::max(PairScore(kind, partner, cell->Position()),
                                           PairScore(kind, partner, neighbour->Position())));
    return found;
}

BestBombPlace::Found BestBombPlace::Alone(ChipType kind) const {
    Found found{kind};
    for (const auto& cell : _candidates.Free()) {
        const Vector2Int place = cell->Position();
        if (kind == ChipType::TNT)
            found.Consider(cell, BlastScore(place, TntRadius));
        else
            found.Consider(cell, Worth(*cell) + (IsLine(kind) ? LineScore(place, kind) : 0));
    }
    // Only the first of equally good cells is kept for TNT. The check for empty matters, because
    // `resize` would otherwise add a null cell.
    if (kind == ChipType::TNT && !found.cells.empty()) found.cells.resize(1);
    return found;
}

// --- What a blast is worth ---

int BestBombPlace::Worth(const CellView& cell) const {
    return cell.IsEmpty() ? 0 : _worth[_grid.IndexOf(cell.Position())];
}

template <class F>
int BestBombPlace::WorthWhere(F&& isHit) const {
    int sum = 0;
    // Walks over the cells of the grid, so whatever part of a blast lies beyond the edge adds
    // nothing.
    for (const auto& cell : _grid.Cells())
        if (isHit(cell->Position())) sum += Worth(*cell);
    return sum;
}

int BestBombPlace::PairScore(ChipType kind, ChipType partner, Vector2Int place) const {
    // Propellers come first, because they carry the other bomb away: the score then depends on
    // where they land. Two propellers also end here, with a propeller as the load.
    if (kind == ChipType::PROPELLER) return PropellerScore(place, partner);
    if (partner == ChipType::PROPELLER) return PropellerScore(place, kind);
    if (kind == ChipType::LIGHTBALL) return 0;
    if (IsLine(kind) && IsLine(partner)) return WorthWhere([=](Vector2Int cell) { return cell != place; });
    // Two TNT bombs make one larger square, while a TNT bomb with a line bomb clears bands of
    // three.
    return kind == partner ? BlastScore(place, DoubleTntRadius) : LineScore(place, ChipType::TNT);
}

int BestBombPlace::BlastScore(Vector2Int place, int radius) const {
    return WorthWhere([=](Vector2Int cell) {
        return std::abs(cell.x - place.x) <= radius && std::abs(cell.y - place.y) <= radius;
    });
}

/// Scores the cells that a line bomb would hit. If `kind` is TNT, this is the pair of a line bomb and a TNT
/// bomb, which hits three rows and three columns.
int BestBombPlace::LineScore(Vector2Int place, ChipType kind) const {
    // A band of 1 takes in the lines on both sides, which makes three. A cell where a row and a
    // column cross still counts once.
    const int band = kind == ChipType::TNT ? 1 : 0;
    return WorthWhere([=](Vector2Int cell) {
        const bool inRow = kind != ChipType::VERTICAL_BOMB && std::abs(cell.y - place.y) <= band;
        const bool inColumn = kind != ChipType::HORIZONTAL_BOMB && std::abs(cell.x - place.x) <= band;
        return cell != place && (inRow || inColumn);
    });
}

int BestBombPlace::PropellerScore(Vector2Int place, ChipType load) const {
    std::vector<int> landings;
    for (const auto& cell : _grid.Cells()) {
        const Vector2Int target = cell->Position();
        // The start cell and its four direct neighbours are no targets, since the neighbours are
        // already counted in `takeOff`.
        if (cell->IsEmpty() || Steps(target, place) <= 1) continue;
        landings.push_back(IsLine(load)            ? LineScore(target, load)
                           : load == ChipType::TNT ? BlastScore(target, TntRadius)
                                                   : Worth(*cell));
    }
    std::ranges::sort(landings, std::greater());
    // If there are fewer landings than needed, `resize` fills up with zeros, which don't change
    // the sum. With landings worth 7, 5, 4 and 2 and a `takeOff` of 3, a pair of propellers scores
    // 3 + 7 + 5 + 4 = 19, and a single landing scores 3 + 7 = 10.
    landings.resize(load == ChipType::PROPELLER ? PropellersOfAPair : 1);
    const int takeOff = WorthWhere([=](Vector2Int cell) { return Steps(cell, place) == 1; });
    return std::accumulate(landings.begin(), landings.end(), takeOff);
}
