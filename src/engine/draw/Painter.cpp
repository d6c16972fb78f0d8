/*
 * Paints a draw list in software into a bitmap that stays from frame to frame, and repaints only
 * the tiles whose contents differ. HandOut gives each tile the items that touch it and mixes them
 * into a digest; TakeStale compares this with the digest of the last painting, and worker threads
 * paint the tiles that differ. Lenses come last, because they read the finished frame. TakeChanged
 * returns the rectangles that changed since its last call. PaintOnto uses the same ItemPainter
 * without tiles or digests, over whatever the target holds.
 */
#include "engine/draw/Painter.h"

#include "engine/draw/PixelBlending.h"
#include "engine/draw/WorkerThreads.h"

#include <cmath>
#include <cstddef>
#include <cstring>
#include <utility>

namespace {
constexpr int TileWidth = 256;
constexpr int TileHeight = 32;

/// Narrows the range [from, to) to the pixels x whose coordinate start + x * step lies between low and high.
void Narrow(float start, float step, float low, float high, int& from, int& to) {
    const auto inside = [=](int x) {
        const float place = start + static_cast<float>(x) * step;
        return place >= low && place < high;
    };
    // The coordinate runs evenly, so if both ends are inside, all pixels between them are too.
    if (inside(from) && inside(to - 1)) return;
    // Almost no step means one coordinate for the whole row, and it is outside. This also avoids
    // dividing by zero below.
    if (std::abs(step) < 1e-7f) {
        to = from;
        return;
    }
    // For start 10, step -2, low -1 and high 5 this gives 5.5 and 2.5, swapped to 2.5 and 5.5. The
    // range becomes [3, 6), with the coordinates 4, 2 and 0.
    float first = (low - start) / step, last = (high - start) / step;
    if (first > last) std::swap(first, last);
    from = std::max(from, static_cast<int>(std::ceil(std::clamp(first, -1e6f, 1e6f))));
    // May keep one pixel too many if `last` is a whole number, since `high` itself is outside.
    // FindSpan cuts it off.
    to = std::min(to, static_cast<int>(std::floor(std::clamp(last, -1e6f, 1e6f))) + 1);
}

/// Rounds to the nearest whole number without a library call, unlike std::lround.
std::int32_t Nearest(float value) {
    // The cast cuts off the fraction, so the half needs the sign of the value: -2.6 becomes -3.1,
    // then -3. The limits fit into 32 bits.
    return static_cast<std::int32_t>(std::clamp(value + std::copysign(0.5f, value), -2e9f, 2e9f));
}

// The pixels [from, to) of a screen row, and the walk through the bitmap that begins at `from`.
struct Span {
    int from, to;
    PixelBlending::Walk walk;
};

/// Finds the pixels of a screen row that show the bitmap or its transparent border. Checks the same
/// fixed-point numbers that PixelBlending::Sample reads with, so that a rounding error never leads outside
/// the bitmap's memory.
Span FindSpan(const Bitmap& bitmap, Vector2 start, Vector2 step, int from, int to) {
    const int width = bitmap.Width(), height = bitmap.Height();
    Narrow(start.x, step.x, -1, static_cast<float>(width), from, to);
    Narrow(start.y, step.y, -1, static_cast<float>(height), from, to);
    if (from >= to) return {0, 0, {}};
    const auto fixed = [](float value) { return Nearest(value * 65536); };
    // In 1/65536 of a pixel: 4.9999 becomes 327673, and 64 more lift it past 327680, which is 5.
    constexpr std::int32_t Nudge = 64; // makes up for rounding errors, such as 4.9999 instead of 5
    PixelBlending::Walk walk{Nudge + fixed(start.x + step.x * static_cast<float>(from)),
                             Nudge + fixed(start.y + step.y * static_cast<float>(from)), fixed(step.x),
                             fixed(step.y)};
    // Counts in 64 bits, because many steps may lead beyond the range of the 32-bit walk.
    const auto inside = [&](std::int64_t steps) {
        const std::int64_t x = walk.x + steps * walk.stepX, y = walk.y + steps * walk.stepY;
        return x >= -65536 && x < std::int64_t{width} << 16 && y >= -65536 && y < std::int64_t{height} << 16;
    };
    // The walk must move along with `from`, or the row would show shifted. Testing the two ends is
    // enough, as the path is straight.
    while (from < to && !inside(0)) {
        ++from;
        walk.x += walk.stepX;
        walk.y += walk.stepY;
    }
    while (from < to && !inside(to - from - 1)) --to;
    return {from, to, walk};
}

/// Mixes the colours of the four corners (bottom left, top left, top right, bottom right) for the point (x,
/// y), where (0, 0) is the top left corner and (1, 1) the bottom right one. `parts` gets the result as
/// PixelBlending::TintRunning takes it.
void CornerColor(const std::array<Color, 4>& corners, float x, float y, float (&parts)[4]) {
    const Color top = Mix(corners[1], corners[2], x), bottom = Mix(corners[0], corners[3], x);
    const Color color = Mix(top, bottom, y);
    // The other parts are multiplied by alpha: full red at half opacity gives 127.5, not 255.
    const float a = std::clamp(color.a, 0.f, 1.f) * 255;
    parts[0] = std::clamp(color.b, 0.f, 1.f) * a;
    parts[1] = std::clamp(color.g, 0.f, 1.f) * a;
    parts[2] = std::clamp(color.r, 0.f, 1.f) * a;
    parts[3] = a;
}

// Takes four bytes at a time and ignores a shorter rest at the end. The order of the words counts.
std::uint64_t Digest(const void* bytes, std::size_t size) {
    std::uint64_t hash = 0x9e3779b97f4a7c15u;
    const char* at = static_cast<const char*>(bytes);
    for (std::size_t i = 0; i + 4 <= size; i += 4) {
        std::uint32_t word;
        std::memcpy(&word, at + i, 4);
        hash = (hash ^ word) * 0xff51afd7ed558ccdu;
        hash ^= hash >> 32;
    }
    return hash;
}

/// Draws single items of a list into a bitmap. The rectangle that clips an item must not be wider than a
/// tile, because `buffer` holds one row of a tile.
struct ItemPainter {
    const DrawList& list;
    Bitmap& target;
    std::array<std::uint32_t, TileWidth> buffer;

    void Draw(const DrawList::Item& item, const PixelRect& clip) {
        const PixelRect seen = item.bounds & clip;
        if (seen.Empty()) return;
        // The rectangles of a region must not overlap, or a translucent item would be blended
        // twice there.
        for (const PixelRect& part : list.RegionOf(item))
            if (const PixelRect both = seen & part; !both.Empty()) DrawRows(item, both);
    }

private:
    void DrawRows(const DrawList::Item& item, const PixelRect& seen) {
        if (item.way == DrawList::Way::Fill && !item.light) {
            for (int y = seen.top; y < seen.bottom; ++y)
                PixelBlending::Fill(target.Row(y) + seen.left, item.color, seen.right - seen.left);
            return;
        }
        for (int y = seen.top; y < seen.bottom; ++y) DrawRow(item, y, seen.left, seen.right);
    }

    void DrawRow(const DrawList::Item& item, int y, int from, int to) {
        const std::uint32_t* source = buffer.data();
        // A pixel's place in the bitmap is start + x * xStep + y * yStep. This is the part that
        // stays the same along the row.
        Vector2 start = item.start + item.yStep * static_cast<float>(y);
        if (item.way == DrawList::Way::Fill) {
            std::fill_n(buffer.data(), to - from, 0xffffffffu);
        } else if (item.way == DrawList::Way::Copy) {
            // Reads the bitmap's memory directly, without a check, so the item's bounds must not
            // reach beyond the bitmap. With start.x = -100, screen pixel 100 shows column 0.
            source = item.bitmap->Row(Nearest(start.y)) + (Nearest(start.x) + from);
        } else {
            const Span span = FindSpan(*item.bitmap, start, item.xStep, from, to);
            from = span.from;
            to = span.to;
            if (from < to) PixelBlending::Sample(buffer.data(), *item.bitmap, span.walk, to - from);
        }
        const int count = to - from;
        if (count <= 0) return;

        // `source` may point into the item's bitmap, which must stay unchanged. Rows that need no
        // change are never copied.
        const auto own = [&] { // copies the row into the buffer, where it may be changed
            if (source != buffer.data()) std::copy_n(source, count, buffer.data());
            source = buffer.data();
            return buffer.data();
        };
        if (item.grey) PixelBlending::Grey(own(), count);
        if (item.flash) PixelBlending::Flash(own(), item.flashColor, item.flash, count);
        if (item.corners >= 0) TintCorners(item, start + item.xStep * static_cast<float>(from), own(), count);
        // Tint reads from one place and writes to another, so it needs no copy beforehand.
        if (item.color != 0xffffffff) {
            PixelBlending::Tint(buffer.data(), source, item.color, count);
            source = buffer.data();
        }
        if (item.light)
            PixelBlending::Add(target.Row(y) + from, source, count);
        else
            PixelBlending::Blend(target.Row(y) + from, source, count);
    }

    void TintCorners(const DrawList::Item& item, Vector2 at, std::uint32_t* pixels, int count) const {
        const std::array<Color, 4>& corners = list.CornersOf(item);
        const auto share = [&](float steps, float(&parts)[4]) {
            // Adds half a pixel to measure at the pixel's middle: column 0 of a bitmap 10 wide is
            // at 0.05.
            const Vector2 place = at + item.xStep * steps + Vector2(0.5f, 0.5f);
            CornerColor(corners, std::clamp(place.x / static_cast<float>(item.bitmap->Width()), 0.f, 1.f),
                        std::clamp(place.y / static_cast<float>(item.bitmap->Height()), 0.f, 1.f), parts);
        };
        float first[4], last[4];
        share(0, first);
        share(static_cast<float>(count - 1), last);
        // Turns `last` into the change per pixel: from 0 to 100 over 5 pixels it is 25. A single
        // pixel has no step, and dividing by 0 is avoided.
        for (int i = 0; i < 4; ++i)
            last[i] = count > 1 ? (last[i] - first[i]) / static_cast<float>(count - 1) : 0;
        PixelBlending::TintRunning(pixels, first, last, count);
    }
};
} // namespace

void Painter::PaintOnto(Bitmap& target, const DrawList& list) {
    ItemPainter painter{list, target};
    const PixelRect whole = list.Bounds() & PixelRect{0, 0, target.Width(), target.Height()};
    // Works in strips as wide as the painter's buffer. Within a strip the items keep their order,
    // so later ones cover earlier ones.
    for (int left = 0; left < whole.right; left += TileWidth)
        for (const DrawList::Item& item : list.Items())
            painter.Draw(item, whole & PixelRect{left, 0, left + TileWidth, whole.bottom});
}

PixelRect Painter::TileRect(std::size_t index) const {
    const int column = static_cast<int>(index) % _columns, row = static_cast<int>(index) / _columns;
    return PixelRect{column * TileWidth, row * TileHeight, (column + 1) * TileWidth, (row + 1) * TileHeight} &
           PixelRect{0, 0, _screen.Width(), _screen.Height()};
}

std::vector<PixelRect> Painter::TakeChanged() {
    std::vector<PixelRect> changed;
    for (std::size_t i = 0; i < _tiles.size(); ++i) {
        if (!std::exchange(_tiles[i].changed, false)) continue;
        const PixelRect rect = TileRect(i);
        // Joins neighbours in a row of tiles: if tiles 2, 3 and 5 of the first row changed, the
        // result is 512 to 1024 and 1280 to 1536.
        if (!changed.empty() && changed.back().top == rect.top && changed.back().right == rect.left)
            changed.back().right = rect.right;
        else
            changed.push_back(rect);
    }
    return changed;
}

template <class Visit>
void Painter::EachTileUnder(const PixelRect& rect, Visit visit) {
    // `rect` must lie within the screen, because the index isn't checked.
    for (int row = rect.top / TileHeight; row * TileHeight < rect.bottom; ++row)
        for (int column = rect.left / TileWidth; column * TileWidth < rect.right; ++column) {
            const std::size_t index = static_cast<std::size_t>(row) * _columns + column;
            visit(_tiles[index], TileRect(index));
        }
}

const Bitmap& Painter::Paint(const DrawList& list) {
    Fit(list.Width(), list.Height());
    HandOut(list);
    const std::vector<std::size_t> stale = TakeStale();
    // Needs no locks: tiles don't overlap, and each piece paints another one.
    WorkerThreads::ParallelFor(stale.size(), [&](std::size_t piece) { PaintTile(list, stale[piece]); });
    for (const Lens& lens : list.Lenses()) Bend(lens);
    return _screen;
}

void Painter::Fit(int width, int height) {
    if (_screen.Width() != width || _screen.Height() != height) {
        _screen = Bitmap(width, height);
        // The new bitmap has none of the old pixels, so what the tiles remember no longer holds.
        _tiles.clear();
    }
    // Rounds up, so that a partly filled tile counts: 1920 by 1080 pixels make 8 columns and 34
    // rows.
    _columns = (width + TileWidth - 1) / TileWidth;
    _tiles.resize(static_cast<std::size_t>(_columns) * ((height + TileHeight - 1) / TileHeight));
}

void Painter::HandOut(const DrawList& list) {
    for (Tile& tile : _tiles) {
        tile.items.clear();
        tile.isCovered = false;
        tile.wanted = list.Background();
    }
    for (const DrawList::Item& item : list.Items()) {
        // Covers just the bytes ahead of `region`. A field that should cause repainting by itself
        // must be declared before it.
        const std::uint64_t digest = Digest(&item, offsetof(DrawList::Item, region));
        // True if nothing behind the item can show through: full alpha, no corner colours, no
        // added light, no region, and no turned or translucent bitmap.
        const bool solid = item.color >= 0xff000000u && item.corners < 0 && !item.light && item.region < 0 &&
                           (!item.bitmap || (item.bitmap->Opaque() && item.way != DrawList::Way::Turn));
        EachTileUnder(item.bounds, [&](Tile& tile, const PixelRect& rect) {
            // What lies behind is dropped from the list and the digest, so a change there doesn't
            // repaint this tile.
            if (solid && item.bounds.Covers(rect)) {
                tile.items.clear();
                tile.isCovered = true;
                tile.wanted = 0;
            }
            tile.items.push_back(&item);
            // Multiplying after each item makes the order count: two items that swap places give
            // another digest.
            tile.wanted = (tile.wanted ^ digest) * 0xc4ceb9fe1a85ec53u + 1;
        });
    }
}

std::vector<std::size_t> Painter::TakeStale() {
    std::vector<std::size_t> stale;
    for (std::size_t i = 0; i < _tiles.size(); ++i) {
        Tile& tile = _tiles[i];
        // A tile whose digest was reset equals no number and is always stale.
        if (tile.seen == tile.wanted) continue;
        tile.seen = tile.wanted;
        tile.changed = true;
        stale.push_back(i);
    }
    return stale;
}

void Painter::PaintTile(const DrawList& list, std::size_t index) {
    const Tile& tile = _tiles[index];
    const PixelRect rect = TileRect(index);
    if (!tile.isCovered)
        for (int y = rect.top; y < rect.bottom; ++y)
            PixelBlending::Fill(_screen.Row(y) + rect.left, list.Background(), rect.Width());
    ItemPainter painter{list, _screen};
    for (const DrawList::Item* item : tile.items) painter.Draw(*item, rect);
}

void Painter::Bend(const Lens& lens) {
    const PixelRect bounds = lens.Bounds({0, 0, _screen.Width(), _screen.Height()});
    // Keeps the point within the bitmap, from 0 to the last pixel, before it becomes a fixed-point
    // number.
    const auto fixed = [](float at, int size) {
        return static_cast<std::int32_t>(std::clamp(at, 0.f, static_cast<float>(size - 1)) * 65536);
    };
    // The result needs its own bitmap, because a pixel's source may lie in a row that is already
    // bent.
    Bitmap bent(bounds.Width(), bounds.Height());
    WorkerThreads::ParallelFor(bounds.Height(), [&](std::size_t piece) {
        const int y = static_cast<int>(piece);
        for (int x = 0; x < bounds.Width(); ++x) {
            const Vector2 from = lens.Source(Vector2Int{bounds.left + x, bounds.top + y});
            PixelBlending::Sample(bent.Row(y) + x, _screen,
                                  {fixed(from.x, _screen.Width()), fixed(from.y, _screen.Height()), 0, 0}, 1);
        }
    });
    for (int y = 0; y < bounds.Height(); ++y)
        std::copy_n(bent.Row(y), bounds.Width(), _screen.Row(bounds.top + y) + bounds.left);
    // These tiles no longer show what their digest says. Without the reset, the next frame would
    // bend them again, or keep the lens's picture after it moved on.
    EachTileUnder(bounds, [](Tile& tile, const PixelRect&) {
        tile.seen.reset();
        tile.changed = true;
    });
}
