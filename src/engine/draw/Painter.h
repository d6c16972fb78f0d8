#pragma once

#include "engine/draw/Bitmap.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/PixelRegion.h"

#include <cstdint>
#include <vector>

/// Turns a frame's list into pixels, with our own loops in place of a graphics card's: the same pixels in a
/// window, in tests and in pictures made without any display. The screen is cut into tiles; one in which
/// nothing changed since the last frame is left as it is, and what lies under solid pixels is never drawn.
class Painter {
public:
    /// Brings the screen up to date and gives it.
    const Bitmap& Paint(const DrawList& list);
    const Bitmap& Screen() const { return _screen; }
    /// What the last call drew anew, in whole tiles.
    const std::vector<PixelRect>& Changed() const { return _changed; }
    /// Draws everything anew the next time.
    void Forget() { _tiles.clear(); }

    /// Everything at once over what is there already.
    static void PaintOnto(Bitmap& target, const DrawList& list);

private:
    struct Tile {
        std::uint64_t seen = 0; ///< a digest of what was drawn last
        std::uint64_t wanted = 0;
        std::vector<std::uint32_t> items;
    };

    Bitmap _screen{1, 1};
    std::vector<Tile> _tiles;
    std::vector<PixelRect> _changed;
};
