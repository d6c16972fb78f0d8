#pragma once

#include "engine/core/Geometry.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

class Bitmap;

/// One font file. HarfBuzz shapes and measures its letters, FreeType draws them. Lengths are shares of the
/// font size.
class Typeface {
public:
    /// A font file, and how its letters are scaled and thickened to match those of the other files.
    struct Look {
        const char* file;
        float scale = 1;
        float weight = 0; ///< added to each side of a stroke, as a share of the font size
    };
    explicit Typeface(const Look& look);
    ~Typeface();
    Typeface(const Typeface&) = delete;

    /// The folder of the system's font files.
    static constexpr const char* Folder = "/usr/share/fonts/";

    /// True if the letter usually keeps its shape beside others. False for accents, and for scripts whose
    /// letters may change or join, such as Arabic.
    static bool StandsAlone(char32_t letter);
    static std::uint32_t Script(char32_t letter);

    /// Opens the font file, at the first call only. False if it is missing or damaged.
    bool Open();
    /// True for an emoji font, whose letters are coloured pictures.
    bool IsPainted() const { return _isPainted; }
    bool Has(char32_t letter) const { return GlyphOf(letter) != 0; }

    /// A shape from the font file, and its position in the sign that it is a part of.
    struct Glyph {
        std::uint32_t number = 0;
        Vector2 place;
        bool operator==(const Glyph&) const = default;
    };
    /// A glyph cluster, which is drawn as a whole: one letter with its accents, or several joined letters.
    struct Sign {
        std::vector<Glyph> glyphs;
        float advance = 0;
    };
    /// Returns the sign of a single letter, without regard to its neighbours. A box if the typeface lacks the
    /// letter.
    Sign Plain(char32_t letter) const;
    /// The distance to add between two letters that stand side by side. Negative if they move closer
    /// together.
    float Kerning(char32_t left, char32_t right);
    /// Shapes a part of a word, all in one script. `first[i]` is the index at which the sign of letter `i`
    /// begins. Returns as many signs as letters: each sign at the index of its first letter, and empty ones
    /// at all other indices.
    std::vector<Sign> Set(std::span<const char32_t> letters, std::span<const unsigned> first, bool runsLeft);

    /// Returns the box around the visible part of a sign. Coordinates are relative to the pen on the base
    /// line, and y points up.
    Rect Ink(const Sign& sign) const;

    struct Drawing {
        std::shared_ptr<Bitmap> pixels; ///< null if nothing is visible, as with a space
        int left = 0;                   ///< from the pen to the left edge, in pixels
        int top = 0;                    ///< from the base line up to the top edge
    };
    /// Renders a sign for a font size in pixels: white, or in its own colours if it is an emoji.
    Drawing Draw(const Sign& sign, int pixels);

private:
    struct Files;
    std::uint32_t GlyphOf(char32_t letter) const;
    const Look& _look;
    bool _isTried = false, _isPainted = false;
    float _unit = 0; ///< length of one font unit of the file, as a share of the font size
    std::unique_ptr<Files> _files;
};
