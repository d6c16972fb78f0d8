#pragma once

#include "gameplay/show/HintFrame.h"

class GridView;

/// Draws an outline around the cells that a lesson is about, and darkens the other cells of the section.
class LevelTutorGrid : public HintFrame {
    COMPONENT(LevelTutorGrid, HintFrame)

public:
    /// Highlights these cells until `Leave` is called.
    static LevelTutorGrid* Create(const GridView& section, std::vector<Vector2Int> cells);

    void Leave();

    void Draw(DrawList& list) override;

private:
    std::vector<Vector2Int> _dimmed;
    float _strength = 0; ///< how far the other cells are darkened, from 0 to 1
};
