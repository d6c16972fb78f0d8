#pragma once

#include "engine/draw/Graphic.h"
#include "engine/draw/TextLayout.h"

/// A text in the world, around its object's place. Its own lengths are canvas units, as for every text.
class WorldText final : public WorldGraphic {
    COMPONENT(WorldText, WorldGraphic)

public:
    std::string text;
    float size = 28;
    TextAlign align = TextAlign::Center;
    VerticalAlign verticalAlign = VerticalAlign::Middle;
    bool marked = true;
    float width = 0; ///< where lines are broken; 0 for never

    /// The letters as they stand; those that are changed here stay so until the text changes.
    TextLayout& Layout();
    void Draw(DrawList& list) override;

private:
    TextLayout _layout;
};
