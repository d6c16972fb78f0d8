#pragma once

#include "engine/core/Geometry.h"

#include <memory>
#include <string_view>

class Bitmap;

/// A typeface of the game, found among the system's fonts. Letters that it lacks come from others; without
/// any font at all texts keep their room and show nothing. Lengths are shares of the font's size, so that a
/// text breaks at the same places on every screen.
class Font {
public:
    /// Headings and bodies share one typeface, round and heavy.
    static Font& Main();

    struct Metrics {
        float advance = 0;
        Rect ink;               ///< from the pen on the base line, y up
        bool isPainted = false; ///< an emoji, which has colours of its own
    };
    const Metrics& Measure(char32_t letter);
    /// What is drawn for each letter of a word, as letters may change or join beside others: the letter
    /// itself, the number of a sign that is measured and drawn like a letter, or Nothing where the letter has
    /// become a part of an earlier sign. The result is good until the next call.
    std::u32string_view Set(std::u32string_view word, bool runsLeft);
    /// A letter without room and ink.
    static constexpr char32_t Nothing = 0xFEFF;
    /// What to add to the advance between these two.
    float Kerning(char32_t left, char32_t right);
    static constexpr float Ascent() { return 0.85f; }
    static constexpr float Descent() { return 0.19f; } ///< positive
    static constexpr float LineHeight() { return Ascent() + Descent(); }

    struct Glyph {
        const Bitmap* bitmap = nullptr; ///< null for a space
        int left = 0;                   ///< from the pen to the bitmap's left edge, in its pixels
        int top = 0;                    ///< from the base line up to its top edge
    };
    /// White pixels of a letter in a font this many pixels high; widened by an outline of this many pixels.
    const Glyph& Draw(char32_t letter, int pixels, float outline = 0);
    /// The height in pixels that letters of this size on a screen are drawn with; see SizeSteps.
    int PixelsFor(float wanted, float own);

    /// Forgets drawn letters when they take much room. Called between frames.
    static void DropOld();
    static void DropAll();

private:
    struct Faces;
    Font();
    std::shared_ptr<Faces> _faces;
};
