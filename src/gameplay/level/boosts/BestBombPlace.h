#pragma once

#include "gameplay/board/CellsEfficiencyHelper.h"

class BombCells;
class Item;

/// Finds where a bomb that comes with bought moves helps most: beside a light ball, else beside the bomb that
/// it goes best with, else where its own blast serves the goals. It looks at the board once, when it is made.
class BestBombPlace {
public:
    struct Found {
        ChipType kind = ChipType::UNDEFINED;
        /// Equally good ones; none when no cell is of use.
        std::vector<CellView*> cells = {};
        int score = -1;

        /// Keeps the best cells that it hears of.
        void Consider(CellView* cell, int cellScore);
    };

    BestBombPlace(const GridView& grid, const BombCells& candidates);

    Found Find(const Item& item) const;

private:
    /// Each bomb of this kind with each of its free neighbours.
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
