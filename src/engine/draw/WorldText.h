#pragma once

#include "engine/draw/Graphic.h"
#include "engine/draw/TextLayout.h"

/// Shows a text in the world, at its object's position. `size` and `width` are canvas units.
class WorldText final : public WorldGraphic {
    COMPONENT(WorldText, WorldGraphic)

public:
    std::string text;
    float size = 28;
    TextAlign align = TextAlign::Center;
    VerticalAlign verticalAlign = VerticalAlign::Middle;
    bool marked = true;
    float width = 0; ///< the greatest length of a line; 0 for no limit

    /// The letters and their positions. The caller may move or colour letters, which lasts until the text or
    /// its style changes.
    TextLayout& Layout();
    void Draw(DrawList& list) override;

private:
    TextLayout _layout;
};
