#pragma once

#include "engine/draw/Bitmap.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/PixelRegion.h"

#include <cstdint>
#include <optional>
#include <vector>

/// Draws a DrawList into a bitmap by the processor alone, such as for a screenshot. The screen is divided
/// into tiles. Several threads paint those whose content may have changed.
class Painter {
public:
    /// Paints the list, and returns the whole screen.
    const Bitmap& Paint(const DrawList& list);
    const Bitmap& Screen() const { return _screen; }
    /// Returns the parts of the screen that were painted since the last call, in whole tiles.
    std::vector<PixelRect> TakeChanged();

    /// Draws the list's items over the pixels that the bitmap already has. Ignores the list's background and
    /// lenses.
    static void PaintOnto(Bitmap& target, const DrawList& list);

private:
    struct Tile {
        /// Hash of the tile's content when it was last painted; empty forces a repaint.
        std::optional<std::uint64_t> seen;
        std::uint64_t wanted = 0;
        bool changed = false;
        bool isCovered = false; ///< true if the first item is opaque and fills the tile
        std::vector<const DrawList::Item*> items;
    };

    PixelRect TileRect(std::size_t index) const;
    template <class Visit>
    void EachTileUnder(const PixelRect& rect, Visit visit);
    void Fit(int width, int height);
    /// Gives each tile the items of the list that may show in it, and computes the hash of its content.
    void HandOut(const DrawList& list);
    std::vector<std::size_t> TakeStale();
    void PaintTile(const DrawList& list, std::size_t index);
    void Bend(const Lens& lens);

    Bitmap _screen{1, 1};
    std::vector<Tile> _tiles;
    int _columns = 0;
};
