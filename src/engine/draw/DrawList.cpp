/*
 * Turns drawing calls in local coordinates into a list of items in screen pixels, which the
 * painter draws later. Begin empties the list; the transform, opacity and region set after it
 * apply to the calls that follow. Start fills in an item's colours, then a bitmap goes through
 * Place, for any transform, or Stretch, for whole-pixel rectangles, to Push, which clips to the
 * screen. Sliced and tiled pictures become several stretched items or, in a rotated graphic, one
 * bitmap put together in a second list. Items hold bare pointers, so _kept and _composed keep the
 * bitmaps of pictures alive until the next Begin.
 */
#include "engine/draw/DrawList.h"

#include "engine/draw/Bitmap.h"
#include "engine/draw/Painter.h"

#include <cmath>
#include <string_view>

namespace {
// The colour parts are multiplied by the opacity: pure red at opacity 0.5 gives 0x80800000, since
// 0.5 * 255 + 0.5 is 128. Each part is cut to 1 before the multiplication, so that none exceeds
// the opacity.
std::uint32_t Pack(const Color& color, float alpha) {
    const auto part = [](float value) {
        return static_cast<std::uint32_t>(std::clamp(value, 0.f, 1.f) * 255 + 0.5f);
    };
    const float a = std::clamp(color.a * alpha, 0.f, 1.f);
    return part(a) << 24 | part(std::min(color.r, 1.f) * a) << 16 | part(std::min(color.g, 1.f) * a) << 8 |
           part(std::min(color.b, 1.f) * a);
}

std::uint32_t Hash(const void* bytes, std::size_t size) {
    const auto hash = std::hash<std::string_view>()({static_cast<const char*>(bytes), size});
    return static_cast<std::uint32_t>(hash ^ hash >> 32);
}

bool Upright(const Affine& a) {
    return std::abs(a.xAxis.y) < 1e-4f * std::abs(a.xAxis.x) &&
           std::abs(a.yAxis.x) < 1e-4f * std::abs(a.yAxis.y);
}
/// True if the transform rotates by a quarter turn, in either direction.
bool OnItsSide(const Affine& a) {
    return Upright({{a.xAxis.y, a.xAxis.x}, {a.yAxis.y, a.yAxis.x}, {}});
}
/// Returns the unit vector to the right, left, top or bottom that is closest to `v`.
Vector2 Straight(Vector2 v) {
    return std::abs(v.x) > std::abs(v.y) ? Vector2(std::copysign(1.f, v.x), 0)
                                         : Vector2(0, std::copysign(1.f, v.y));
}

/// Rounds a scale up to 1/4, 1/2 or 1, and a larger one down to 1, so that a few bitmaps are enough for
/// particles of all sizes.
float RoughScale(float scale) {
    // A scale of 0.3 has the logarithm -1.7, which is rounded up to -1 and gives 1/2.
    return std::exp2(std::clamp(std::ceil(std::log2(scale)), -2.f, 0.f));
}

int Round(float value) {
    return static_cast<int>(std::lround(std::clamp(value, -1e6f, 1e6f)));
}
int Floor(float value) {
    return static_cast<int>(std::floor(std::clamp(value, -1e6f, 1e6f)));
}

/// Rounds the coordinate of an edge to a whole pixel. The small offset prevents a gap between two rectangles
/// whose common edge lies at half a pixel.
int Edge(float value) {
    return Round(value + 0.013f);
}

PixelRect Around(const Affine& toPixels, const Rect& rect) {
    const Vector2 corners[] = {toPixels * Vector2(rect.x, rect.y), toPixels * Vector2(rect.x, rect.Top()),
                               toPixels * Vector2(rect.Right(), rect.Top()),
                               toPixels * Vector2(rect.Right(), rect.y)};
    const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
    const auto [top, bottom] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
    return {Edge(left), Edge(top), Edge(right), Edge(bottom)};
}

/// Computes which point of the bitmap a screen pixel shows, along one axis: `start` for pixel 0, and `step`
/// more for each pixel after it. No colour from outside the part between `partFrom` and `partTo` is mixed in.
void Along(int from, int to, float partFrom, float partTo, bool flip, float& start, float& step) {
    const int count = to - from;
    // Positions are measured between pixel centres, so 4 bitmap pixels span a distance of 3. Shown
    // on 7 screen pixels, the step is 3 / 6 = 0.5, and the first and last pixel show exactly the
    // centres of the outer bitmap pixels.
    const float reach = std::max(0.f, partTo - partFrom - 1);
    step = count > 1 ? reach / static_cast<float>(count - 1) : 0;
    float first = count > 1 ? partFrom : partFrom + reach / 2;
    if (flip) {
        first = partFrom + reach;
        step = -step;
    }
    start = first - step * static_cast<float>(from);
}
} // namespace

void DrawList::Begin(int width, int height, const Affine& view, Color background) {
    _width = width;
    _height = height;
    _view = _toPixels = view;
    _background = Pack(background.WithAlpha(1), 1);
    _alpha = 1;
    _region = -1;
    _regionHash = 0;
    _items.clear();
    _regions.clear();
    _corners.clear();
    _lenses.clear();
    _kept.clear();
    // A composed bitmap that the last frame didn't draw is dropped. The flags of the others are
    // cleared only afterwards, and FillPicture sets them again when it uses them.
    std::erase_if(_composed, [](const Composed& one) { return !one.used; });
    for (Composed& one : _composed) one.used = false;
}

void DrawList::SetRegion(const PixelRegion* region) {
    if (!region) {
        _region = -1;
        _regionHash = 0;
        return;
    }
    if (_region >= 0 && _regions[_region] == *region) return;
    _region = static_cast<std::int32_t>(_regions.size());
    _regions.push_back(*region);
    // The hash stands for the region's content, as its index may change from frame to frame though
    // its shape stays. The lowest bit is set so that no region hashes to 0, which stands for the
    // whole screen.
    _regionHash = Hash(region->Parts().data(), region->Parts().size() * sizeof(PixelRect)) | 1;
}

PixelRegion DrawList::Region() const {
    return _region >= 0 ? _regions[_region] : PixelRegion(Bounds());
}

void DrawList::KeepInside(const Rect& rect) {
    // Works on a copy, since items already in the list refer to the present region by its index
    // and must keep it.
    PixelRegion region = Region();
    region.Keep(ToPixels(rect));
    SetRegion(&region);
}

void DrawList::KeepOutside(const Rect& hole) {
    PixelRegion region = Region();
    region.Cut(ToPixels(hole));
    SetRegion(&region);
}

PixelRect DrawList::ToPixels(const Rect& rect) const {
    return Around(_toPixels, rect);
}

Vector2 DrawList::Snap(Vector2 point) const {
    const Affine& to = _toPixels;
    if (!Upright(to) || to.xAxis.x == 0 || to.yAxis.y == 0) return point;
    // Rounds in screen pixels and transforms back: at scale 2 and origin 0.5, the coordinate 3
    // lies at 6.5, moves to 7 and returns as 3.25.
    return {(std::round(to.xAxis.x * point.x + to.origin.x) - to.origin.x) / to.xAxis.x,
            (std::round(to.yAxis.y * point.y + to.origin.y) - to.origin.y) / to.yAxis.y};
}

float DrawList::Density() const {
    return std::max(_toPixels.xAxis.Length(), _toPixels.yAxis.Length());
}

// Copies the brush, opacity and region into the item. Returns false if the opacity rounds to 0 of
// 255, and callers then draw nothing.
bool DrawList::Start(const Brush& brush, Item& item) const {
    item.color = Pack(brush.color, _alpha);
    item.flash = Round(std::clamp(brush.flash, 0.f, 1.f) * 256);
    item.flashColor = item.flash ? Pack(brush.flashColor.WithAlpha(1), 1) : 0;
    item.grey = brush.grey;
    item.light = brush.light;
    item.region = _region;
    item.regionHash = _regionHash;
    return item.color >> 24;
}

bool DrawList::IsOutOfSight(const Rect& where) const {
    const PixelRect exact = ToPixels(where);
    const PixelRect bounds =
        PixelRect{exact.left - 1, exact.top - 1, exact.right + 1, exact.bottom + 1} & Bounds();
    if (_region < 0) return bounds.Empty();
    return std::ranges::all_of(_regions[_region].Parts(),
                               [&](const PixelRect& part) { return (part & bounds).Empty(); });
}

void DrawList::Push(Item& item) {
    // Clipping changes only the bounds: `start` belongs to screen pixel 0, so what remains still
    // shows the right part of the bitmap.
    item.bounds = item.bounds & Bounds();
    if (!item.bounds.Empty()) _items.push_back(item);
}

const Bitmap& DrawList::PixelsOf(const Picture& picture, float scale) {
    std::shared_ptr<const Bitmap> pixels = picture.ForScale(scale);
    const Bitmap& bitmap = *pixels;
    // The returned reference stays valid because _kept shares the bitmap until the next Begin.
    // Comparing with the last entry is enough to keep a run of equal pictures from filling the
    // list; a bitmap that comes back later is simply kept twice.
    if (_kept.empty() || _kept.back() != pixels) _kept.push_back(std::move(pixels));
    return bitmap;
}

void DrawList::Fill(const Rect& where, const Color& color) {
    Item item;
    if (!Start({.color = color}, item)) return;
    // ToPixels would give the upright rectangle around a rotated one, so a white bitmap is
    // transformed instead and tinted with the colour. It is static, so items may point to it in
    // any frame.
    if (!Upright(_toPixels)) {
        static const auto white = [] {
            auto bitmap = std::make_shared<Bitmap>(16, 16);
            for (int y = 0; y < 16; ++y) std::fill_n(bitmap->Row(y), 16, 0xffffffffu);
            bitmap->Finish();
            return bitmap;
        }();
        // Bitmap rows run downwards but local y runs upwards, so the bitmap begins at the top edge
        // and its second axis is negative.
        return Place(item, *white,
                     _toPixels *
                         Affine{{where.width / 16, 0}, {0, -where.height / 16}, {where.x, where.Top()}});
    }
    item.bounds = ToPixels(where);
    Push(item);
}

void DrawList::Draw(const Picture& picture, const Rect& where, const Brush& brush) {
    Item item;
    if (!picture || !Start(brush, item) || IsOutOfSight(where)) return;
    if (picture.IsBlank() && brush.flash == 0 && !brush.grey && !brush.light) return Fill(where, brush.color);
    const Vector2 size = picture.Size();
    const float scale = std::max(_toPixels.xAxis.Length() * std::abs(where.width) / size.x,
                                 _toPixels.yAxis.Length() * std::abs(where.height) / size.y);
    if (!(scale > 0)) return;
    const Bitmap& bitmap = PixelsOf(picture, brush.passing ? RoughScale(scale) : scale);
    Vector2 across(where.width / static_cast<float>(bitmap.Width()), 0);
    Vector2 down(0, -where.height / static_cast<float>(bitmap.Height()));
    Vector2 corner(where.x, where.Top());
    if (brush.flipX) {
        across = -across;
        corner.x = where.Right();
    }
    if (brush.flipY) {
        down = -down;
        corner.y = where.y;
    }
    Place(item, bitmap, _toPixels * Affine{across, down, corner});
}

void DrawList::Place(Item& item, const Bitmap& bitmap, const Affine& bitmapToPixels) {
    const auto width = static_cast<float>(bitmap.Width()), height = static_cast<float>(bitmap.Height());
    Affine place = bitmapToPixels;
    if (Upright(place) || OnItsSide(place)) {
        const Vector2 across = Straight(place.xAxis), down = Straight(place.yAxis);
        // The bitmap as a whole, not each pixel, may be off by less than 0.6 screen pixels: at a
        // width of 100, a scale of 1.005 is off by 0.5 and passes, while 1.01 is off by 1 and
        // doesn't.
        const bool sameSize = std::abs(place.xAxis.Length() - 1) * width < 0.6f &&
                              std::abs(place.yAxis.Length() - 1) * height < 0.6f;
        if (sameSize && bitmap.Bleeds() && Upright(place)) {
            // Two neighbouring pictures must round their common edge to the same pixel, or a gap would show.
            const PixelRect where = Around(place, {0, 0, width, height});
            return Stretch(item, bitmap, {0, 0, width, height}, where, place.xAxis.x < 0, place.yAxis.y < 0);
        }
        if (sameSize) {
            // A bitmap that appears in nearly its own size is moved to whole pixels and drawn unscaled.
            const Vector2 middle = place * Vector2(width / 2, height / 2);
            // Measuring from the middle spreads the small difference in size over both sides.
            const Vector2 corner = middle - across * (width / 2) - down * (height / 2);
            place = {across, down, {std::round(corner.x), std::round(corner.y)}};
        }
    }
    Affine back;
    if (!place.Inverse(back)) return;
    item.xStep = back.xAxis;
    item.yStep = back.yAxis;
    // `start` is measured from the centre of the bitmap's first pixel.
    item.start = back * Vector2(0.5f, 0.5f) - Vector2(0.5f, 0.5f);
    const PixelRect bounds = Around(place, {-0.5f, -0.5f, width + 1, height + 1});
    item.bounds = {bounds.left - 1, bounds.top - 1, bounds.right + 1, bounds.bottom + 1};
    item.way = Way::Turn;
    if (place.xAxis == Vector2(1, 0) && place.yAxis == Vector2(0, 1)) {
        item.way = Way::Copy;
        item.start = -place.origin;
        const int left = Round(place.origin.x), top = Round(place.origin.y);
        item.bounds = {left, top, left + bitmap.Width(), top + bitmap.Height()};
    }
    item.bitmap = &bitmap;
    item.bitmapId = bitmap.Id();
    Push(item);
}

void DrawList::Stretch(Item item, const Bitmap& bitmap, const Rect& part, const PixelRect& where, bool flipX,
                       bool flipY) {
    if (where.Empty() || part.Empty()) return;
    Along(where.left, where.right, part.x, part.Right(), flipX, item.start.x, item.xStep.x);
    Along(where.top, where.bottom, part.y, part.Top(), flipY, item.start.y, item.yStep.y);
    item.xStep.y = item.yStep.x = 0;
    const auto whole = [](float value) { return std::abs(value - std::round(value)) < 1e-3f; };
    // Four bitmap pixels shown on the screen pixels 10 to 13 give a step of 1 and a start of -10,
    // so they are copied. A flipped part never has a step of 1 and is stretched.
    const bool copied = item.xStep.x == 1 && item.yStep.y == 1 && whole(item.start.x) && whole(item.start.y);
    item.way = copied ? Way::Copy : Way::Stretch;
    item.bounds = where;
    item.bitmap = &bitmap;
    item.bitmapId = bitmap.Id();
    Push(item);
}

void DrawList::DrawSliced(const Picture& picture, const Rect& where, float unitsPerPixel,
                          const Brush& brush) {
    if (picture.Slices().None()) return Draw(picture, where, brush);
    FillPicture(picture, where, unitsPerPixel, brush, Filling::Sliced);
}

void DrawList::DrawTiled(const Picture& picture, const Rect& where, float unitsPerPixel, const Brush& brush) {
    if (picture.IsBlank()) return Draw(picture, where, brush);
    FillPicture(picture, where, unitsPerPixel, brush, Filling::Tiled);
}

void DrawList::FillPicture(const Picture& picture, const Rect& where, float unitsPerPixel, const Brush& brush,
                           Filling filling) {
    Item item;
    const float scale = Density() * unitsPerPixel; // screen pixels per pixel of the picture
    if (!picture || where.Empty() || !(scale > 0) || !Start(brush, item)) return;
    const Bitmap& bitmap = PixelsOf(picture, scale);
    // The number of screen pixels per pixel of the bitmap.
    const float drawn = scale * picture.Size().x / static_cast<float>(bitmap.Width());
    const auto fill = [&](DrawList& list, const Item& look, const PixelRect& pixels, bool flipX, bool flipY) {
        if (filling == Filling::Tiled) return list.Tile(look, bitmap, pixels, drawn, flipX, flipY);
        // Bitmap pixels per pixel of the picture. With a picture 100 wide, a bitmap 50 wide and a
        // scale of 0.5, `own` is 0.5 and `drawn` is 1: a margin of 20 takes 10 bitmap pixels and
        // 10 screen pixels.
        const float own = static_cast<float>(bitmap.Width()) / picture.Size().x;
        const Margins& slices = picture.Slices();
        list.Slice(look, bitmap,
                   {slices.left * own, slices.top * own, slices.right * own, slices.bottom * own}, pixels,
                   drawn, flipX, flipY);
    };
    // Screen y runs downwards, so an unmirrored graphic has a negative y axis here. A positive one
    // flips the picture, and a flip by the brush cancels that.
    if (Upright(_toPixels))
        return fill(*this, item, ToPixels(where), brush.flipX != (_toPixels.xAxis.x < 0),
                    brush.flipY != (_toPixels.yAxis.y > 0));

    // The lengths of the axes leave out the rotation, so the same composed bitmap serves while the
    // graphic only turns.
    const int width = std::clamp(Round(where.width * _toPixels.xAxis.Length()), 1, 2048);
    const int height = std::clamp(Round(where.height * _toPixels.yAxis.Length()), 1, 2048);
    const bool tiled = filling == Filling::Tiled;
    const auto same = [&](const Composed& one) {
        return one.bitmapId == bitmap.Id() && one.width == width && one.height == height &&
               one.tiled == tiled && std::abs(one.scale - drawn) < 0.01f;
    };
    auto found = std::ranges::find_if(_composed, same);
    if (found == _composed.end()) {
        DrawList upright;
        upright.Begin(width, height, {}, {});
        // Composed untinted and unflipped, so that brushes of any colour can share the bitmap.
        // Tint and flips come with Place below.
        fill(upright, {}, {0, 0, width, height}, false, false);
        auto result = std::make_shared<Bitmap>(width, height);
        Painter::PaintOnto(*result, upright);
        result->Finish();
        found = _composed.insert(_composed.end(),
                                 {bitmap.Id(), width, height, drawn, tiled, true, std::move(result)});
    }
    found->used = true;
    Affine place{{where.width / static_cast<float>(width), 0},
                 {0, -where.height / static_cast<float>(height)},
                 {where.x, where.Top()}};
    if (brush.flipX) place = {-place.xAxis, place.yAxis, {where.Right(), place.origin.y}};
    if (brush.flipY) place = {place.xAxis, -place.yAxis, {place.origin.x, where.y}};
    Place(item, *found->bitmap, _toPixels * place);
}

void DrawList::Slice(const Item& item, const Bitmap& bitmap, const Margins& margins, const PixelRect& where,
                     float scale, bool flipX, bool flipY) {
    // Where the picture is cut into three columns or three rows: in whole pixels of the bitmap (`source`) and
    // of the screen (`target`).
    struct Cuts {
        float source[4];
        int target[4];
    };
    const auto cut = [scale](int length, float first, float last, int from, int to, bool flip) {
        const auto whole = static_cast<float>(length);
        // Leaves at least one pixel of the bitmap between the margins, to fill the middle with.
        first = std::clamp(std::round(first), 0.f, whole - 1);
        last = std::clamp(std::round(last), 0.f, whole - 1 - first);
        float near = first * scale, far = last * scale;
        // Margins that don't fit shrink in proportion: 10 and 30 in a room of 20 become 5 and 15.
        if (const auto room = static_cast<float>(to - from); near + far > room) {
            near *= room / (near + far);
            far = room - near;
        }
        // A flip reverses only the targets: from 0 to 100 with margins of 10 and 20, they are 100,
        // 90, 20 and 0.
        if (flip)
            return Cuts{{0, first, whole - last, whole}, {to, to - Round(near), from + Round(far), from}};
        return Cuts{{0, first, whole - last, whole}, {from, from + Round(near), to - Round(far), to}};
    };
    const Cuts x = cut(bitmap.Width(), margins.left, margins.right, where.left, where.right, flipX);
    const Cuts y = cut(bitmap.Height(), margins.top, margins.bottom, where.top, where.bottom, flipY);
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const Rect part{x.source[column], y.source[row], x.source[column + 1] - x.source[column],
                            y.source[row + 1] - y.source[row]};
            // Flipped targets run backwards, so they are put in order here, and Stretch gets the
            // flip separately. It also drops a column or row without width.
            const auto [left, right] = std::minmax(x.target[column], x.target[column + 1]);
            const auto [top, bottom] = std::minmax(y.target[row], y.target[row + 1]);
            Stretch(item, bitmap, part, {left, top, right, bottom}, flipX, flipY);
        }
}

void DrawList::Tile(const Item& item, const Bitmap& bitmap, const PixelRect& where, float scale, bool flipX,
                    bool flipY) {
    const float width = static_cast<float>(bitmap.Width()) * scale,
                height = static_cast<float>(bitmap.Height()) * scale;
    if (!(width >= 1 && height >= 1)) return;
    const PixelRect seen = where & Bounds();
    if (seen.Empty()) return;
    // Returns where tile number `count` begins. If only one line of pixels is left at the end, the last tile
    // is stretched over it.
    const auto seam = [](int count, float length, int room) {
        // Three tiles of 33.3 pixels end at 100; with a room of 101, the last one ends at 101
        // instead. Tile 0 is exempt, or a room of one pixel would put its start at the end.
        const int at = Round(static_cast<float>(count) * length);
        return count > 0 && at == room - 1 ? room : at;
    };
    const int across = where.right - where.left, up = where.bottom - where.top;
    // Rows count from the bottom, and those below the visible part are skipped: with 400 hidden
    // pixels and a height of 100, the first is row 4.
    for (int row = Floor(static_cast<float>(where.bottom - seen.bottom) / height);; ++row) {
        const int bottom = where.bottom - seam(row, height, up),
                  top = where.bottom - seam(row + 1, height, up);
        if (bottom <= seen.top) break;
        for (int column = Floor(static_cast<float>(seen.left - where.left) / width);; ++column) {
            const int left = where.left + seam(column, width, across);
            const int right = where.left + seam(column + 1, width, across);
            if (left >= seen.right) break;
            const std::size_t before = _items.size();
            Stretch(item, bitmap, {0, 0, float(bitmap.Width()), float(bitmap.Height())},
                    {left, top, right, bottom}, flipX, flipY);
            // Stretch adds nothing if the tile is off the screen. The last item would then be an
            // older one, which must not be touched.
            if (_items.size() == before) continue;
            // The tile is cut only now, because Stretch would squeeze the whole bitmap into a
            // smaller rectangle.
            _items.back().bounds = _items.back().bounds & seen;
            if (_items.back().bounds.Empty()) _items.pop_back();
        }
    }
}

void DrawList::Bend(const Lens& lens) {
    // A sum is finite only if both its parts are, so one test covers the position and the power.
    const bool bends =
        lens.radius >= 1 && lens.power > -0.9f && std::isfinite(lens.middle.Length() + lens.power);
    if (bends && !lens.Bounds(Bounds()).Empty()) _lenses.push_back(lens);
}

void DrawList::DrawBitmap(const Bitmap& bitmap, const Affine& unitSquare,
                          const std::array<Color, 4>& colors) {
    const bool plain = colors[0] == colors[1] && colors[1] == colors[2] && colors[2] == colors[3];
    Item item;
    if (!Start({.color = plain ? colors[0] : Color()}, item)) return;
    if (!plain) {
        item.corners = static_cast<std::int32_t>(_corners.size());
        item.cornersHash = Hash(colors.data(), sizeof colors) | 1;
        _corners.push_back(colors);
    }
    // Leads from bitmap pixels to the unit square: the bitmap's origin goes to (0, 1), the top
    // left corner, and rows run downwards from there.
    const Affine pixels{
        {1 / static_cast<float>(bitmap.Width()), 0}, {0, -1 / static_cast<float>(bitmap.Height())}, {0, 1}};
    // The bitmap isn't added to _kept, so its owner must keep it until the list is painted.
    Place(item, bitmap, _toPixels * unitSquare * pixels);
}
