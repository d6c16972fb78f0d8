#pragma once

#include "gameplay/show/HintFrame.h"

class GridView;

/// Points out the cells that a lesson speaks of: one outline runs around each group of them, and the other
/// cells of the section step back into the shade.
class LevelTutorGrid : public HintFrame {
    COMPONENT(LevelTutorGrid, HintFrame)

public:
    /// It stays until its object is destroyed.
    static LevelTutorGrid* Create(const GridView& section, std::vector<Vector2Int> cells);

    void Draw(DrawList& list) override;

private:
    std::vector<Vector2Int> _dimmed;
};
