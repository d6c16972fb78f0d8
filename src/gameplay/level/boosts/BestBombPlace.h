#pragma once

#include "gameplay/board/CellsEfficiencyHelper.h"

class BombCells;
class Item;

/// Finds the cell where a new bomb is most useful, if possible beside another bomb. The constructor scores
/// the cells, so use a new object whenever the board has changed.
class BestBombPlace {
public:
    struct Found {
        ChipType kind = ChipType::UNDEFINED;
        /// The best cells, which are all equally good. Empty if none was found.
        std::vector<CellView*> cells = {};
        int score = -1;

        /// Adds the cell if no better one is known. If it is better than the known ones, they are removed.
        void Consider(CellView* cell, int cellScore);
    };

    BestBombPlace(const GridView& grid, const BombCells& candidates);

    Found Find(const Item& item) const;

private:
    /// All pairs of a cell with a bomb of the kind `partner` and a cell beside it where a new bomb can be
    /// put.
    std::vector<std::pair<CellView*, CellView*>> Neighbours(ChipType partner) const;
    Found BesidePartner(ChipType kind, ChipType partner) const;
    Found Alone(ChipType kind) const;

    int Worth(const CellView& cell) const;
    template <class F>
    int WorthWhere(F&& isHit) const;
    int PairScore(ChipType kind, ChipType partner, Vector2Int place) const;
    int BlastScore(Vector2Int place, int radius) const;
    int LineScore(Vector2Int place, ChipType kind) const;
    int PropellerScore(Vector2Int place, ChipType load) const;

    const GridView& _grid;
    const BombCells& _candidates;
    CellsEfficiencyHelper::Scores _worth;
};
