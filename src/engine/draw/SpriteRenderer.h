#pragma once

#include "engine/draw/Graphic.h"
#include "engine/draw/Picture.h"

/// How a sprite fills its size: as large as its picture, or to a size of its own with edges that keep theirs,
/// or with repeated pictures.
enum class SpriteMode { Simple, Sliced, Tiled };
ENUM_NAMES(SpriteMode, ENUM_NAME(Simple), ENUM_NAME(Sliced), ENUM_NAME(Tiled));

/// A picture in the world, around its pivot.
class SpriteRenderer final : public WorldGraphic {
    COMPONENT(SpriteRenderer, WorldGraphic)

public:
    Picture picture;
    bool flipX = false;
    bool flipY = false;
    SpriteMode mode = SpriteMode::Simple;
    Vector2 size; ///< in world units, for sliced and tiled ones; 0 is the picture's own

    /// What it covers in its object's space, in world units.
    Rect Bounds() const;
    void Draw(DrawList& list) override;
};
