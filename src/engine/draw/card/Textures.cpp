/*
 * Uploads bitmaps to the graphics card on first use and remembers where they lie. Find looks a
 * bitmap up by its id and marks it as drawn; Send gives a new one a place on a shelf of the shared
 * texture, or a texture of its own if it is large or the shelves have no room. Tidy uses those
 * marks to decide whether to empty the shared texture, then resets them, so it has to run between
 * frames.
 */
#include "engine/draw/card/Textures.h"

#include "engine/draw/Bitmap.h"
#include "engine/draw/card/Gl.h"

#include <algorithm>

namespace {
constexpr int SheetSide = 2048; ///< every card supports textures of this size
constexpr int SmallSide = 254;
constexpr int ShelfStep = 16;

bool IsSmall(const PixelRect& rect) {
    return rect.Width() <= SmallSide && rect.Height() <= SmallSide;
}
} // namespace

Textures::Textures(const Gl& gl)
    : _gl(gl)
    , _sheet(gl.NewTexture(SheetSide, SheetSide)) {}

Textures::Spot Textures::Find(const Bitmap& bitmap) {
    const auto [found, isNew] = _copies.try_emplace(bitmap.Id());
    Copy& copy = found->second;
    if (isNew) copy = {Send(bitmap), bitmap.weak_from_this()};
    copy.isDrawn = true;
    return copy.spot;
}

Textures::Spot Textures::Send(const Bitmap& bitmap) {
    const int width = bitmap.Width() + 2, height = bitmap.Height() + 2; // with the transparent border
    const std::optional<PixelRect> shared =
        IsSmall({0, 0, bitmap.Width(), bitmap.Height()}) ? TakeRoom(width, height) : std::nullopt;
    const GLuint texture = shared ? _sheet : _gl.NewTexture(width, height);
    const PixelRect room = shared.value_or(PixelRect{0, 0, width, height});
    _gl.BindTexture(GL_TEXTURE_2D, texture);
    // The upload starts at the corner of the border, one row above and one pixel left of the
    // bitmap's first pixel, so the bitmap must hold this border in its own memory.
    _gl.TexSubImage2D(GL_TEXTURE_2D, 0, room.left, room.top, width, height, GL_RGBA, GL_UNSIGNED_BYTE,
                      bitmap.Row(-1) - 1);
    return {texture, {room.left + 1, room.top + 1, room.right - 1, room.bottom - 1}};
}

std::optional<PixelRect> Textures::TakeRoom(int width, int height) {
    // Rounds up to a multiple of 16, so that bitmaps of similar height share a shelf: 20 becomes
    // 32, and 256, the largest height that comes here, stays 256.
    const int shelfHeight = (height + ShelfStep - 1) / ShelfStep * ShelfStep;
    auto shelf = std::ranges::find_if(_shelves, [=](const Shelf& one) {
        return one.height == shelfHeight && one.filled + width <= SheetSide;
    });
    if (shelf == _shelves.end()) {
        const int top = _shelves.empty() ? 0 : _shelves.back().top + _shelves.back().height;
        if (top + shelfHeight > SheetSide) {
            _isSheetFull = true;
            return {};
        }
        shelf = _shelves.insert(shelf, {top, shelfHeight, 0});
    }
    shelf->filled += width;
    return PixelRect{shelf->filled - width, shelf->top, shelf->filled, shelf->top + height};
}

/// True if the small bitmaps of the last frame need less than a third of the shared texture. If they need
/// more, the cleared texture could soon be full again.
bool Textures::IsSheetWorthClearing() const {
    std::int64_t needed = 0;
    for (const auto& [id, copy] : _copies)
        if (const PixelRect& rect = copy.spot.rect; copy.isDrawn && IsSmall(rect))
            needed += (rect.Width() + 2) * (rect.Height() + ShelfStep);
    return needed < SheetSide * SheetSide / 3;
}

void Textures::Tidy() {
    // Must be decided before the marks are reset below, because the estimate counts what was
    // drawn.
    const bool clearsSheet = _isSheetFull && IsSheetWorthClearing();
    std::erase_if(_copies, [&](const auto& entry) {
        const Copy& copy = entry.second;
        // Clearing drops small copies even if they were just drawn; the next Find uploads them
        // again.
        const bool goes = copy.bitmap.expired() || (clearsSheet && IsSmall(copy.spot.rect));
        if (goes && copy.spot.texture != _sheet) _gl.DeleteTextures(1, &copy.spot.texture);
        return goes;
    });
    for (auto& [id, copy] : _copies) copy.isDrawn = false;
    if (!clearsSheet) return;
    _shelves.clear();
    _isSheetFull = false;
}
