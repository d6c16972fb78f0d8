#pragma once

#include "engine/draw/PixelRegion.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

class Bitmap;
class Gl;

/// The copies of bitmaps in the graphics card's memory. Small bitmaps share one texture while it has room, so
/// one call can draw many of them.
class Textures {
public:
    /// The texture that holds a bitmap, and the bitmap's rectangle in it without the transparent border.
    struct Spot {
        unsigned texture = 0;
        PixelRect rect;
    };

    explicit Textures(const Gl& gl);

    /// Returns where the bitmap lies, and uploads it if the card lacks it. The result is valid until the next
    /// Tidy.
    Spot Find(const Bitmap& bitmap);
    /// Frees the textures of destroyed bitmaps, except for the shared one. Empties the shared texture if it
    /// is full, but the last frame needed only a small part of it. Call it after each frame.
    void Tidy();

private:
    struct Copy {
        Spot spot;
        std::weak_ptr<const Bitmap> bitmap;
        bool isDrawn = false; ///< drawn since the last Tidy
    };
    /// A row of the shared texture, filled from the left with bitmaps of about the same height.
    struct Shelf {
        int top, height, filled;
    };

    Spot Send(const Bitmap& bitmap);
    std::optional<PixelRect> TakeRoom(int width, int height);
    bool IsSheetWorthClearing() const;

    const Gl& _gl;
    unsigned _sheet;
    std::vector<Shelf> _shelves;
    bool _isSheetFull = false;
    std::unordered_map<std::uint32_t, Copy> _copies; ///< the key is the bitmap's id
};
