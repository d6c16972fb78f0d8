#pragma once

#include "engine/draw/Graphic.h"

#include <vector>

/// Draws a pulsating outline around some cells of a section. Neighbouring cells share one outline.
class HintFrame : public WorldGraphic {
    COMPONENT(HintFrame, WorldGraphic)
public:
    void Show(std::vector<Vector2Int> cells, const char* colorName = "tomato");
    void Draw(DrawList& list) override;

private:
    std::vector<Vector2Int> _cells;
};
