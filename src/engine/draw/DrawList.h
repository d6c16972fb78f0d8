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

/// Everything that is seen in one frame, back to front, already placed in pixels. Graphics draw into it in
/// their own space: the renderer has set their place, their group's opacity and the region where they show.
class DrawList {
public:
    /// Stretch fills whole pixels to its edges, Turn has soft ones.
    enum class Way : std::uint32_t { Fill, Copy, Stretch, Turn };
    /// The plain numbers before the pointer say all about what is seen, without gaps between them: the
    /// painter tells by their bytes whether anything changed.
    struct Item {
        Way way = Way::Fill;
        std::uint32_t bitmapId = 0;
        PixelRect bounds;
        /// From the screen's pixels to the bitmap's: where pixel (0, 0) falls, and the steps from there.
        Vector2 start, xStep{1, 0}, yStep{0, 1};
        std::uint32_t color = 0xffffffff; ///< multiplied by its opacity
        std::uint32_t flashColor = 0;
        std::int32_t flash = 0; ///< up to 256
        std::uint32_t grey = 0;
        std::uint32_t light = 0;
        std::uint32_t regionHash = 0;
        std::uint32_t cornersHash = 0;
        std::int32_t region = -1;
        std::int32_t corners = -1;
        const Bitmap* bitmap = nullptr;
    };

    /// The view turns world places into pixels.
    void Begin(int width, int height, const Affine& view, Color background);

    void SetPlace(const Affine& localToWorld) { _toPixels = _view * localToWorld; }
    void SetAlpha(float alpha) { _alpha = alpha; }
    /// Null for the whole screen.
    void SetRegion(const PixelRegion* region);
    /// Until the next graphic: draws only inside, or only outside, this rectangle of the present place.
    void KeepInside(const Rect& rect);
    void KeepOutside(const Rect& hole);
    /// A rectangle of the present place, as it lies on the screen; a turned one gives what holds it.
    PixelRect ToPixels(const Rect& rect) const;

    /// The whole picture over this rectangle of the present place.
    void Draw(const Picture& picture, const Rect& where, const Brush& brush = {});
    /// Its margins keep their size, the middle stretches. unitsPerPixel is the size of one of the picture's
    /// pixels here: 1 on a canvas, 0.01 in the world.
    void DrawSliced(const Picture& picture, const Rect& where, float unitsPerPixel, const Brush& brush = {});
    /// Repeated from the bottom left corner on, cut off at the other edges.
    void DrawTiled(const Picture& picture, const Rect& where, float unitsPerPixel, const Brush& brush = {});
    void Fill(const Rect& where, const Color& color);

    /// Pixels with a colour of its own at each corner: bottom left, top left, top right, bottom right. For
    /// letters.
    void DrawBitmap(const Bitmap& bitmap, const Affine& unitSquare, const std::array<Color, 4>& colors);
    /// Over everything in the list, also what is drawn later.
    void Bend(const Lens& lens);
    /// The same point, moved onto a whole pixel where nothing is turned.
    Vector2 Snap(Vector2 point) const;
    /// Screen pixels for one unit of the present place.
    float Density() const;

    int Width() const { return _width; }
    int Height() const { return _height; }
    PixelRect Bounds() const { return {0, 0, _width, _height}; }
    std::size_t Count() const { return _items.size(); }

    // For the painter and the graphics card.
    std::uint32_t Background() const { return _background; }
    const std::vector<Item>& Items() const { return _items; }
    /// The item shows where its bounds meet these rectangles.
    std::span<const PixelRect> RegionOf(const Item& item) const {
        return item.region < 0 ? std::span(&item.bounds, 1) : std::span(_regions[item.region].Parts());
    }
    const std::array<Color, 4>& CornersOf(const Item& item) const { return _corners[item.corners]; }
    const std::vector<Lens>& Lenses() const { return _lenses; }

private:
    /// A stretched picture that is turned: put together upright, then drawn as one.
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
    /// Nobody should wait for the pixels of what isn't seen.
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
    /// Pictures may be gone before the list is painted; their pixels stay.
    std::vector<std::shared_ptr<const Bitmap>> _kept;
};
