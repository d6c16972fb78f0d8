#pragma once

#include "engine/draw/Graphic.h"
#include "engine/draw/Picture.h"

#include <vector>

class GridView;

/// The cells of a section and the frame around them, drawn as one: they never move by themselves. The frame
/// follows the section's shape, around holes as well.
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
    std::vector<Rect> _shades; ///< thrown onto the wall, one by each lower edge
};
