#pragma once

#include "engine/draw/Bitmap.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/PixelRegion.h"

#include <cstdint>
#include <optional>
#include <vector>

/// Turns a frame's list into pixels, with our own loops in place of a graphics card's: the same pixels in
/// tests, in pictures made without any display and in the window of a machine without a card. The screen is
/// cut into tiles, which the processor's cores share; one in which nothing changed since the last frame is
/// left as it is, and what lies under solid pixels is never drawn.
class Painter {
public:
    /// Brings the screen up to date and gives it.
    const Bitmap& Paint(const DrawList& list);
    const Bitmap& Screen() const { return _screen; }
    /// What was drawn anew since this was last asked, in whole tiles.
    std::vector<PixelRect> TakeChanged();

    /// Everything at once over what is there already.
    static void PaintOnto(Bitmap& target, const DrawList& list);

private:
    struct Tile {
        std::optional<std::uint64_t> seen; ///< a digest of what it shows
        std::uint64_t wanted = 0;
        bool changed = false;
        bool isCovered = false; ///< by its first item
        std::vector<const DrawList::Item*> items;
    };

    PixelRect TileRect(std::size_t index) const;
    template <class Visit>
    void EachTileUnder(const PixelRect& rect, Visit visit);
    void Fit(int width, int height);
    /// Tells each tile which items it is to show.
    void HandOut(const DrawList& list);
    std::vector<std::size_t> TakeStale();
    void PaintTile(const DrawList& list, std::size_t index);
    void Bend(const Lens& lens);

    Bitmap _screen{1, 1};
    std::vector<Tile> _tiles;
    int _columns = 0;
};
