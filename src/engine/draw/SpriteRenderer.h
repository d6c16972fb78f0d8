#pragma once

#include "engine/draw/Graphic.h"
#include "engine/draw/Picture.h"

/// How a sprite fills its rectangle: Simple has the size of its picture, Sliced stretches the picture except
/// for its margins, and Tiled repeats it.
enum class SpriteMode { Simple, Sliced, Tiled };
ENUM_NAMES(SpriteMode, ENUM_NAME(Simple), ENUM_NAME(Sliced), ENUM_NAME(Tiled));

/// Shows a picture in the world, with the picture's pivot on the object's position.
class SpriteRenderer final : public WorldGraphic {
    COMPONENT(SpriteRenderer, WorldGraphic)

public:
    Picture picture;
    bool flipX = false;
    bool flipY = false;
    SpriteMode mode = SpriteMode::Simple;
    Vector2 size; ///< in local units, for Sliced and Tiled; (0, 0) is the picture's own size

    /// The rectangle that the sprite covers, in its object's local coordinates.
    Rect Bounds() const;
    void Draw(DrawList& list) override;
};
