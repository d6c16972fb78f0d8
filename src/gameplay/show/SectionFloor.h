#pragma once

#include "engine/draw/Graphic.h"
#include "engine/draw/Picture.h"

#include <vector>

class GridView;

/// Draws all cells of a section and the frame around them as one object.
class SectionFloor final : public WorldGraphic {
    COMPONENT(SectionFloor, WorldGraphic)
public:
    void Init(const GridView& section);
    void Draw(DrawList& list) override;

private:
    struct Piece {
        Picture picture;
        Rect where;
        bool flipX = false;
        bool flipY = false;
    };
    std::vector<Piece> _pieces;
    std::vector<Rect> _shades; ///< shadows below the section's lower edges
};
