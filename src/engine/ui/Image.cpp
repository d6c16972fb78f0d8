/*
 * Works out the rectangle that a picture takes inside its object, and picks the way to draw it
 * from the mode and the picture's edges. Wanted tells the layout the size to ask for. Draw first
 * limits the visible area where the mode cuts something off, and then draws the picture.
 */
#include "engine/ui/Image.h"

#include "engine/draw/DrawList.h"

#include <algorithm>

COMPONENT_FIELDS(Image, KEY("picture", _picture), FIELD(mode), FIELD(keepProportions), FIELD(fillFrom),
                 FIELD(fill));

void Image::SetPicture(Picture picture) {
    if (picture == _picture) return;
    _picture = std::move(picture);
    if (ActiveAndEnabled()) MarkLayout();
}

WantedSize Image::Wanted(Axis axis) const {
    if (!_picture) return {};
    const Margins& edges = _picture.Slices();
    // The edges keep their size, so a sliced picture asks for just their sum, and its middle may
    // shrink to nothing.
    if (mode == ImageMode::Sliced && !edges.None())
        return WantedSize::Exactly(axis == Axis::Horizontal ? edges.left + edges.right
                                                            : edges.top + edges.bottom);
    return {0, Along(axis, _picture.Size())};
}

Rect Image::Place() const {
    const Rect all = Owner()->OwnRect();
    const Vector2 size = _picture.Size();
    const bool cover = mode == ImageMode::Cover;
    if (!(keepProportions || cover) || size.x <= 0 || size.y <= 0) return all;
    const Vector2 scales{all.width / size.x, all.height / size.y};
    // A picture of 200 x 100 in a square of 300 has the scales 1.5 and 3. The smaller one fits it
    // in as 300 x 150, the larger one covers the square with 600 x 300.
    const float scale = cover ? std::max(scales.x, scales.y) : std::min(scales.x, scales.y);
    const Vector2 fitting = size * scale;
    return {all.Center().x - fitting.x / 2, all.Center().y - fitting.y / 2, fitting.x, fitting.y};
}

void Image::Draw(DrawList& list) {
    if (!_picture) return;
    const Rect place = Place();
    const Brush brush = material.ToBrush(color);
    if (mode == ImageMode::Filled) {
        const float share = std::clamp(fill, 0.f, 1.f);
        Rect shown = place;
        if (fillFrom == FillFrom::Left || fillFrom == FillFrom::Right)
            shown.width *= share;
        else
            shown.height *= share;
        // The rectangle's origin is at its lower left, so only Right and Top must move it.
        if (fillFrom == FillFrom::Right) shown.x = place.Right() - shown.width;
        if (fillFrom == FillFrom::Top) shown.y = place.Top() - shown.height;
        list.KeepInside(shown);
    }
    if (mode == ImageMode::Cover) list.KeepInside(Owner()->OwnRect());
    if (mode == ImageMode::Tiled)
        list.DrawTiled(_picture, place, 1, brush);
    else if (mode == ImageMode::Simple || mode == ImageMode::Cover || _picture.Slices().None() ||
             keepProportions)
        list.Draw(_picture, place, brush);
    else
        list.DrawSliced(_picture, place, 1, brush);
}
