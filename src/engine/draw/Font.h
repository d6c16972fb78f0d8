#pragma once

#include "engine/core/Geometry.h"

#include <memory>
#include <string_view>

class Bitmap;

/// Measures and draws letters with the system's fonts. Metrics and distances are shares of the font size.
class Font {
public:
    /// The program's only font, for headings and all other texts.
    static Font& Main();

    struct Metrics {
        float advance = 0;
        Rect ink;               ///< the visible part's box, relative to the pen on the base line; y points up
        bool isPainted = false; ///< true for an emoji, which has its own colours
    };
    const Metrics& Measure(char32_t letter);
    /// Shapes a word: its letters may change or join, as in Arabic or Hindi. Returns for each letter what to
    /// give to Measure and Draw: the letter itself, the number of a shaped sign, or Nothing. The result is
    /// valid until the next call.
    std::u32string_view Set(std::u32string_view word, bool runsLeft);
    /// Stands for a letter that takes no room and shows nothing.
    static constexpr char32_t Nothing = 0xFEFF;
    /// The distance to add between two letters that stand side by side. Negative if they move closer
    /// together.
    float Kerning(char32_t left, char32_t right);
    static constexpr float Ascent() { return 0.85f; }
    static constexpr float Descent() { return 0.19f; } ///< depth below the base line, as a positive number
    static constexpr float LineHeight() { return Ascent() + Descent(); }

    struct Glyph {
        const Bitmap* bitmap = nullptr; ///< null if nothing is visible, as with a space
        int left = 0;                   ///< from the pen to the bitmap's left edge, in pixels
        int top = 0;                    ///< from the base line up to the bitmap's top edge
    };
    /// Returns the cached bitmap of a letter for a font size in pixels. It is white, except for an emoji. An
    /// `outline` above 0 gives a white shape that is wider by this number of pixels on all sides.
    const Glyph& Draw(char32_t letter, int pixels, float outline = 0);
    /// Returns the font size, in pixels, in which to render a text that appears in the size `wanted`. While a
    /// text grows or shrinks, this is one of a few steps, whose bitmaps are then stretched. `own` is the
    /// text's size in canvas units.
    int PixelsFor(float wanted, float own);

    /// Frees the bitmaps of letters that weren't drawn for a minute or two, or earlier if they take too much
    /// memory. Called in each frame, before anything is drawn.
    static void DropOld();
    static void DropAll();

private:
    struct Faces;
    Font();
    std::shared_ptr<Faces> _faces;
};
