#pragma once

#include "engine/draw/PixelRegion.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

class Bitmap;
class Gl;

/// The card's copies of bitmaps: each is sent when it is first drawn, and goes when its bitmap has gone.
/// Small ones share one sheet, so that the letters, chips and sparks of a frame are drawn by a few calls.
class Textures {
public:
    /// Where a bitmap lies, without its clear border.
    struct Spot {
        unsigned texture = 0;
        PixelRect rect;
    };

    explicit Textures(const Gl& gl);

    /// Holds until the next Tidy.
    Spot Find(const Bitmap& bitmap);
    /// Between frames: lets go of what has gone, and makes room on a sheet that is full of old things.
    void Tidy();

private:
    struct Copy {
        Spot spot;
        std::weak_ptr<const Bitmap> bitmap;
        bool isDrawn = false; ///< since the last Tidy
    };
    /// A row of the sheet, filled from the left with bitmaps of about one height.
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
    std::unordered_map<std::uint32_t, Copy> _copies; ///< by the bitmap's id
};
