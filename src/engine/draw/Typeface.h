#pragma once

#include "engine/core/Geometry.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

class Bitmap;

/// A file of letters: HarfBuzz sets and measures them, FreeType draws them. Lengths are shares of a text's
/// size. Typefaces are brought to one height and one weight, so that they can stand in the same line.
class Typeface {
public:
    struct Look {
        const char* file;
        float scale = 1;
        float weight = 0; ///< added to each side of a stroke, as a share of the size
    };
    explicit Typeface(const Look& look);
    ~Typeface();
    Typeface(const Typeface&) = delete;

    /// Where the computer keeps the files.
    static constexpr const char* Folder = "/usr/share/fonts/";

    /// Whether the letters of its script keep their shapes beside each other.
    static bool StandsAlone(char32_t letter);
    static std::uint32_t Script(char32_t letter);

    /// Reads it when it is first needed. False when it isn't there.
    bool Open();
    /// An emoji: its letters are coloured pictures.
    bool IsPainted() const { return _isPainted; }
    bool Has(char32_t letter) const { return GlyphOf(letter) != 0; }

    /// A shape of the typeface, and where it stands from the pen of the sign that it is a part of.
    struct Glyph {
        std::uint32_t number = 0;
        Vector2 place;
        bool operator==(const Glyph&) const = default;
    };
    /// What is drawn as one: a letter, or several that have grown together.
    struct Sign {
        std::vector<Glyph> glyphs;
        float advance = 0;
    };
    /// A letter that stands for itself; where the typeface lacks it, a box.
    Sign Plain(char32_t letter) const;
    /// What to add to the advance between two such letters.
    float Kerning(char32_t left, char32_t right);
    /// A piece of a word in one script. `first` says for each letter with which one its sign begins; what
    /// comes back holds for each letter the sign that begins there, or none.
    std::vector<Sign> Set(std::span<const char32_t> letters, std::span<const unsigned> first, bool runsLeft);

    /// Around its glyphs, from the pen on the base line, y up.
    Rect Ink(const Sign& sign) const;

    struct Drawing {
        std::shared_ptr<Bitmap> pixels; ///< none for a space
        int left = 0;                   ///< from the pen
        int top = 0;                    ///< from the base line up
    };
    /// White, unless the typeface is a painted one.
    Drawing Draw(const Sign& sign, int pixels);

private:
    struct Files;
    std::uint32_t GlyphOf(char32_t letter) const;
    const Look& _look;
    bool _isTried = false, _isPainted = false;
    float _unit = 0; ///< one of the file's own units
    std::unique_ptr<Files> _files;
};
