#pragma once

#include "engine/core/Geometry.h"
#include "engine/draw/Brush.h"
#include "engine/draw/Lens.h"
#include "engine/draw/Picture.h"
#include "engine/draw/PixelRegion.h"

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

class Bitmap;

/// Everything to draw in one frame, from back to front, already in screen pixels. Before each graphic, the
/// renderer sets the object's transform, the opacity and the region where the graphic may show.
class DrawList {
public:
    /// How an item gets its pixels: Fill has a plain colour, Copy takes the bitmap's pixels unscaled, Stretch
    /// scales the bitmap to a rectangle of whole pixels, and Turn draws it with any transform and soft edges.
    enum class Way : std::uint32_t { Fill, Copy, Stretch, Turn };
    /// One drawing step. The painter hashes the bytes of the members before `region` to find out whether
    /// anything has changed, so there must be no padding between them.
    struct Item {
        Way way = Way::Fill;
        std::uint32_t bitmapId = 0;
        PixelRect bounds;
        /// `start` is the point of the bitmap that screen pixel (0, 0) shows. `xStep` and `yStep` lead from
        /// there to the points for the next pixel to the right and below.
        Vector2 start, xStep{1, 0}, yStep{0, 1};
        std::uint32_t color = 0xffffffff; ///< tint, with premultiplied opacity
        std::uint32_t flashColor = 0;
        std::int32_t flash = 0; ///< share of flashColor, from 0 to 256
        std::uint32_t grey = 0;
        std::uint32_t light = 0;
        std::uint32_t regionHash = 0;
        std::uint32_t cornersHash = 0;
        std::int32_t region = -1;
        std::int32_t corners = -1;
        const Bitmap* bitmap = nullptr;
    };

    /// Empties the list for a new frame of this size. `view` transforms world coordinates into screen pixels.
    void Begin(int width, int height, const Affine& view, Color background);

    void SetPlace(const Affine& localToWorld) { _toPixels = _view * localToWorld; }
    void SetAlpha(float alpha) { _alpha = alpha; }
    /// Limits what is drawn from now on to this region; null allows the whole screen.
    void SetRegion(const PixelRegion* region);
    /// Clips what the current graphic draws after this call to this rectangle of local coordinates.
    void KeepInside(const Rect& rect);
    /// Hides what the current graphic draws after this call inside this rectangle of local coordinates.
    void KeepOutside(const Rect& hole);
    /// Converts a rectangle from local coordinates to screen pixels. A rotated one gives the upright
    /// rectangle around it.
    PixelRect ToPixels(const Rect& rect) const;

    /// Draws the whole picture, stretched to the rectangle `where` in local coordinates.
    void Draw(const Picture& picture, const Rect& where, const Brush& brush = {});
    /// Stretches the picture to the rectangle `where`, except that the margins given by Picture::Slices keep
    /// their width if there is room for them. `unitsPerPixel` is the length of one of the picture's pixels in
    /// local units, such as 1 on a canvas.
    void DrawSliced(const Picture& picture, const Rect& where, float unitsPerPixel, const Brush& brush = {});
    /// Fills the rectangle with copies of the picture, from the bottom left corner on. Copies that reach over
    /// the top or right edge are cut off.
    void DrawTiled(const Picture& picture, const Rect& where, float unitsPerPixel, const Brush& brush = {});
    void Fill(const Rect& where, const Color& color);

    /// Draws a letter's bitmap, tinted by a colour for each corner: bottom left, top left, top right, bottom
    /// right. `unitSquare` transforms the square from (0, 0) to (1, 1) to the letter's rectangle in local
    /// coordinates.
    void DrawBitmap(const Bitmap& bitmap, const Affine& unitSquare, const std::array<Color, 4>& colors);
    /// Bends the finished frame as a lens does, including what is added to the list after this call.
    void Bend(const Lens& lens);
    /// Moves a point of local coordinates onto the nearest whole screen pixel. If the graphic is rotated,
    /// returns the point unchanged.
    Vector2 Snap(Vector2 point) const;
    /// The number of screen pixels per unit of local coordinates.
    float Density() const;

    int Width() const { return _width; }
    int Height() const { return _height; }
    PixelRect Bounds() const { return {0, 0, _width, _height}; }
    std::size_t Count() const { return _items.size(); }

    // The functions from here to Lenses are for Painter and GraphicsCard.
    std::uint32_t Background() const { return _background; }
    const std::vector<Item>& Items() const { return _items; }
    /// Returns rectangles of the screen. The item is drawn only where one of them overlaps its bounds.
    std::span<const PixelRect> RegionOf(const Item& item) const {
        return item.region < 0 ? std::span(&item.bounds, 1) : std::span(_regions[item.region].Parts());
    }
    const std::array<Color, 4>& CornersOf(const Item& item) const { return _corners[item.corners]; }
    const std::vector<Lens>& Lenses() const { return _lenses; }

private:
    /// A sliced or tiled picture of a rotated graphic: it is put together in an upright bitmap, which is then
    /// rotated as a whole. Kept as long as each frame draws it.
    struct Composed {
        std::uint32_t bitmapId;
        int width, height;
        float scale;
        bool tiled;
        bool used;
        std::shared_ptr<Bitmap> bitmap;
    };
    enum class Filling { Sliced, Tiled };

    PixelRegion Region() const;
    bool Start(const Brush& brush, Item& item) const;
    void Place(Item& item, const Bitmap& bitmap, const Affine& bitmapToPixels);
    void Stretch(Item item, const Bitmap& bitmap, const Rect& part, const PixelRect& where, bool flipX,
                 bool flipY);
    /// True if nothing in this rectangle could be seen.
    bool IsOutOfSight(const Rect& where) const;
    void Push(Item& item);
    const Bitmap& PixelsOf(const Picture& picture, float scale);
    void FillPicture(const Picture& picture, const Rect& where, float unitsPerPixel, const Brush& brush,
                     Filling filling);
    void Slice(const Item& item, const Bitmap& bitmap, const Margins& margins, const PixelRect& where,
               float scale, bool flipX, bool flipY);
    void Tile(const Item& item, const Bitmap& bitmap, const PixelRect& where, float scale, bool flipX,
              bool flipY);

    Affine _view;
    Affine _toPixels;
    float _alpha = 1;
    int _width = 0;
    int _height = 0;
    std::uint32_t _background = 0xff000000;
    std::int32_t _region = -1;
    std::uint32_t _regionHash = 0;
    std::vector<Item> _items;
    std::vector<PixelRegion> _regions;
    std::vector<std::array<Color, 4>> _corners;
    std::vector<Lens> _lenses;
    std::vector<Composed> _composed;
    /// The bitmaps of all drawn pictures, kept until the next frame: a picture may be destroyed before the
    /// list is painted.
    std::vector<std::shared_ptr<const Bitmap>> _kept;
};
