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
    /// What was drawn anew since this was last asked, in whole tiles.
    std::vector<PixelRect> TakeChanged();
    /// Draws everything anew the next time.
    void Forget() { _tiles.clear(); }

    /// Everything at once over what is there already.
    static void PaintOnto(Bitmap& target, const DrawList& list);

private:
    PixelRect TileRect(std::size_t index) const;

    struct Tile {
        std::uint64_t seen = 0; ///< a digest of what was drawn last
        std::uint64_t wanted = 0;
        bool changed = false;
        std::vector<std::uint32_t> items;
    };

    Bitmap _screen{1, 1};
    std::vector<Tile> _tiles;
    int _columns = 0;
};
