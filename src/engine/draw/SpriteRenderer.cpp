/*
 * Turns a sprite's settings into one call on the draw list. Bounds places the rectangle around the
 * object's position, and Draw passes it on with the brush in the way that the mode asks for.
 */
#include "engine/draw/SpriteRenderer.h"

#include "engine/draw/DrawList.h"

COMPONENT_FIELDS(SpriteRenderer, FIELD(picture), FIELD(flipX), FIELD(flipY), FIELD(mode), FIELD(size));

Rect SpriteRenderer::Bounds() const {
    const Vector2 extent = mode == SpriteMode::Simple || size == Vector2() ? picture.WorldSize() : size;
    // A flipped picture keeps its pivot on the object's position.
    Vector2 pivot = picture.Pivot();
    // Mirrored, a pivot of 0.25 lies at 0.75: a picture 2 units wide then covers -1.5 to 0.5
    // instead of -0.5 to 1.5.
    if (flipX) pivot.x = 1 - pivot.x;
    if (flipY) pivot.y = 1 - pivot.y;
    return {-pivot.x * extent.x, -pivot.y * extent.y, extent.x, extent.y};
}

void SpriteRenderer::Draw(DrawList& list) {
    // Leaves before the picture is asked for its pixels per unit, by which the code below divides.
    if (!picture) return;
    Brush brush = material.ToBrush(color);
    brush.flipX = flipX;
    brush.flipY = flipY;
    const float unitsPerPixel = 1 / picture.PixelsPerUnit();
    switch (mode) {
    case SpriteMode::Simple:
        return list.Draw(picture, Bounds(), brush);
    case SpriteMode::Sliced:
        return list.DrawSliced(picture, Bounds(), unitsPerPixel, brush);
    case SpriteMode::Tiled:
        return list.DrawTiled(picture, Bounds(), unitsPerPixel, brush);
    }
}
