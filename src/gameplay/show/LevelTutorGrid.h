#pragma once

#include "gameplay/show/HintFrame.h"

class GridView;

/// Points out the cells that a lesson speaks of: one outline runs around each group of them, and the other
/// cells of the section step back into the shade.
class LevelTutorGrid : public HintFrame {
    COMPONENT(LevelTutorGrid, HintFrame)

public:
    /// It stays until it is told to leave.
    static LevelTutorGrid* Create(const GridView& section, std::vector<Vector2Int> cells);

    void Leave();

    void Draw(DrawList& list) override;

private:
    std::vector<Vector2Int> _dimmed;
    float _strength = 0; ///< of the shade on them
};
