/*
 * Turns the letters of one font file into measured signs and then into pixels. Open maps the file
 * and sets up HarfBuzz. It must have succeeded before anything is measured, shaped or drawn; only
 * looking up a glyph number copes with a closed file. Shaping yields glyphs whose places and
 * advances are shares of the font size, and Draw renders such a sign at a pixel size through
 * FreeType, which is set up at the first drawing. Both libraries read the same mapped bytes, so
 * these have to stay in memory for as long as either is used.
 */
#include "engine/draw/Typeface.h"

#include "engine/draw/Bitmap.h"

#include <fcntl.h>
#include <ft2build.h>
#include <hb.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <string>
#include <utility>

namespace {
/// The lowest and the highest point that a shaped letter may reach, from the base line in font sizes. Glyphs
/// that reach further, such as the last of many stacked accents, are left out.
constexpr float LowestInk = -0.5f, HighestInk = 1.25f;

/// Maps a font file into memory until the program ends. Empty if that fails.
std::string_view MappedForGood(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return {};
    // If lseek fails, its -1 becomes a huge size that mmap refuses, just as it refuses the 0 of an
    // empty file. Both cases end as an empty view.
    const auto size = static_cast<std::size_t>(lseek(file, 0, SEEK_END));
    const void* bytes = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
    // The mapping stays valid without the descriptor.
    close(file);
    return bytes == MAP_FAILED ? std::string_view() : std::string_view(static_cast<const char*>(bytes), size);
}

// Starts FreeType at the first call. A failure is remembered as null, so callers must check the
// result.
FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        return FT_Init_FreeType(&made) == 0 ? made : nullptr;
    }();
    return library;
}

/// Returns a white shape that is `by` pixels wider on all sides. `by` is at most 1.
std::shared_ptr<Bitmap> Thickened(const Bitmap& from, float by) {
    // The result has one more pixel on each side than `from`. `padded` has yet another border of
    // zeros around that, so that the neighbours of the outermost pixels can be read without a
    // check.
    const int width = from.Width() + 2, height = from.Height() + 2, pitch = width + 2;
    std::vector<int> padded(pitch * (height + 2));
    // Only the alpha byte is kept, which is why colours don't survive and the result is white.
    for (int y = 0; y < from.Height(); ++y)
        for (int x = 0; x < from.Width(); ++x) padded[(y + 2) * pitch + x + 2] = from.Row(y)[x] >> 24;
    auto result = std::make_shared<Bitmap>(width, height);
    const int gain = static_cast<int>(by * 255);
    for (int y = 0; y < height; ++y) {
        std::uint32_t* row = result->Row(y);
        const int* at = &padded[(y + 1) * pitch + 1];
        for (int x = 0; x < width; ++x, ++at) {
            // The coverage of this pixel and of its fullest neighbour tells how near the shape's edge is.
            const int fullest = std::max({*at, at[-1], at[1], at[-pitch], at[pitch]});
            // With `by` 0.5, `gain` is 127: an empty pixel beside a full one gets 0 + 255 - 255 +
            // 127 = 127, about half covered. The lower bound `*at` keeps a faint pixel without
            // full neighbours from getting thinner. The factor copies the coverage into all four
            // bytes.
            row[x] = std::clamp(*at + fullest - 255 + gain, *at, 255) * 0x01010101u;
        }
    }
    return result;
}

// Copies the glyph's picture out of the slot, since FreeType reuses the slot for the next glyph it
// loads.
Typeface::Drawing PictureOf(const FT_GlyphSlot slot, int left, int top) {
    const FT_Bitmap& drawn = slot->bitmap;
    const int width = static_cast<int>(drawn.width), height = static_cast<int>(drawn.rows);
    auto pixels = std::make_shared<Bitmap>(width, height);
    for (int y = 0; y < height; ++y) {
        // `pitch` is the distance between rows in bytes, which may be more than the width needs.
        const unsigned char* from = drawn.buffer + static_cast<std::ptrdiff_t>(y) * drawn.pitch;
        std::uint32_t* to = pixels->Row(y);
        if (drawn.pixel_mode == FT_PIXEL_MODE_BGRA)
            std::memcpy(to, from, width * sizeof *to);
        else
            for (int x = 0; x < width; ++x) to[x] = from[x] * 0x01010101u;
    }
    return {std::move(pixels), left, top};
}

// Merges the glyphs of a sign into one picture that just encloses them. `top` counts upwards from
// the base line, so a piece's bottom is its top minus its height.
Typeface::Drawing Together(std::vector<Typeface::Drawing> pieces) {
    if (pieces.size() < 2) return pieces.empty() ? Typeface::Drawing() : std::move(pieces[0]);
    int left = pieces[0].left, top = pieces[0].top, right = left, bottom = top;
    for (const Typeface::Drawing& piece : pieces) {
        left = std::min(left, piece.left);
        top = std::max(top, piece.top);
        right = std::max(right, piece.left + piece.pixels->Width());
        bottom = std::min(bottom, piece.top - piece.pixels->Height());
    }
    auto whole = std::make_shared<Bitmap>(right - left, top - bottom);
    for (const Typeface::Drawing& piece : pieces)
        for (int y = 0; y < piece.pixels->Height(); ++y)
            for (int x = 0; x < piece.pixels->Width(); ++x) {
                // Rows count downwards from the highest top: if `top` is 20 and the piece's top is
                // 15, the piece starts in row 5.
                std::uint32_t& pixel = whole->Row(top - piece.top + y)[piece.left - left + x];
                // Where white pieces overlap, the greater coverage wins. Adding them could
                // overflow a byte into the next channel.
                pixel = std::max(pixel, piece.pixels->Row(y)[x]);
            }
    return {std::move(whole), left, top};
}
} // namespace

// The library handles of an opened font file, which this struct owns and frees. `bytes` is only a
// view of the mapping.
struct Typeface::Files {
    hb_font_t* measured = nullptr;
    FT_Face drawn = nullptr;
    std::string_view bytes;
    // Shared by Kerning and Set, which clear it before use. Two threads must therefore not shape
    // with the same typeface at once.
    hb_buffer_t* buffer = hb_buffer_create();
    int pixels = 0; ///< the font size that `drawn` is set up for

    Files() = default;
    Files(const Files&) = delete;
    ~Files() {
        hb_buffer_destroy(buffer);
        hb_font_destroy(measured);
        if (drawn) FT_Done_Face(drawn);
    }

    /// Opens the file for FreeType, unless it is open. False if that fails.
    bool OpenForDrawing() {
        if (drawn) return true;
        const auto* start = reinterpret_cast<const FT_Byte*>(bytes.data());
        return Library() &&
               FT_New_Memory_Face(Library(), start, static_cast<FT_Long>(bytes.size()), 0, &drawn) == 0;
    }
};

// Keeps a reference to `look`, which must outlive the typeface. The file isn't touched until Open
// is called.
Typeface::Typeface(const Look& look)
    : _look(look) {}
// Defined here because the unique_ptr can destroy Files only where that type is complete.
Typeface::~Typeface() = default;

std::uint32_t Typeface::Script(char32_t letter) {
    return hb_unicode_script(hb_unicode_funcs_get_default(), letter);
}

bool Typeface::StandsAlone(char32_t letter) {
    switch (hb_unicode_general_category(hb_unicode_funcs_get_default(), letter)) {
    case HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK:
    case HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK:
        return false; // an accent belongs to the letter before it, even to a space
    default:
        break;
    }
    switch (Script(letter)) {
    case HB_SCRIPT_HANGUL:
        // For example, U+1100 has to be shaped with its neighbours, while the finished syllable
        // U+AC00 stands alone.
        return letter >= 0x3000; // Korean letters with smaller numbers join into syllables
    case HB_SCRIPT_COMMON:
    case HB_SCRIPT_INHERITED:
    case HB_SCRIPT_UNKNOWN:
    case HB_SCRIPT_LATIN:
    case HB_SCRIPT_GREEK:
    case HB_SCRIPT_CYRILLIC:
    case HB_SCRIPT_ARMENIAN:
    case HB_SCRIPT_GEORGIAN:
    case HB_SCRIPT_HEBREW:
    case HB_SCRIPT_HAN:
    case HB_SCRIPT_HIRAGANA:
    case HB_SCRIPT_KATAKANA:
    case HB_SCRIPT_BOPOMOFO:
        return true;
    // Scripts not listed count as joining, so that a forgotten one is shaped with its neighbours
    // rather than torn apart.
    default:
        return false;
    }
}

bool Typeface::Open() {
    // After a failure, later calls return false at once without trying the file again.
    if (std::exchange(_isTried, true)) return _files != nullptr;
    const std::string_view bytes = MappedForGood(std::string(Folder) + _look.file);
    if (bytes.empty()) return false;
    auto files = std::make_unique<Files>();
    files->bytes = bytes;
    hb_blob_t* blob = hb_blob_create(bytes.data(), static_cast<unsigned>(bytes.size()),
                                     HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* face = hb_face_create(blob, 0);
    // A new HarfBuzz font measures in the file's own units, which `_unit` relies on below.
    files->measured = hb_font_create(face);
    const auto units = static_cast<float>(hb_face_get_upem(face));
    // The CBDT table holds coloured bitmaps. If the file has none, HarfBuzz returns an empty blob,
    // not null.
    hb_blob_t* pictures = hb_face_reference_table(face, HB_TAG('C', 'B', 'D', 'T'));
    _isPainted = hb_blob_get_length(pictures) > 0;
    hb_blob_destroy(pictures);
    // HarfBuzz reports no error for a damaged file but gives a face without glyphs.
    const bool isSound = hb_face_get_glyph_count(face) > 0;
    // These calls only drop our references. The font keeps the face alive, and the face keeps the
    // blob.
    hb_face_destroy(face);
    hb_blob_destroy(blob);
    if (!isSound) return false;
    // With 1000 units and a scale of 1.1, an advance of 500 units becomes 0.55 font sizes.
    _unit = _look.scale / units;
    _files = std::move(files);
    return true;
}

// Returns 0, the number of the glyph for missing letters, if the typeface lacks the letter or
// isn't open.
std::uint32_t Typeface::GlyphOf(char32_t letter) const {
    hb_codepoint_t glyph = 0;
    return _files && hb_font_get_nominal_glyph(_files->measured, letter, &glyph) ? glyph : 0;
}

Typeface::Sign Typeface::Plain(char32_t letter) const {
    const std::uint32_t glyph = GlyphOf(letter);
    const auto advance = static_cast<float>(hb_font_get_glyph_h_advance(_files->measured, glyph));
    return {{{glyph, {}}}, advance * _unit};
}

// Shapes the pair and compares the first letter's advance with the one it has alone. At 1000 units
// and scale 1, 560 instead of 600 gives -0.04.
float Typeface::Kerning(char32_t left, char32_t right) {
    // Switches off ligatures, which would join the two letters to one glyph.
    static const hb_feature_t apart[] = {{HB_TAG('l', 'i', 'g', 'a'), 0, 0, ~0u},
                                         {HB_TAG('c', 'l', 'i', 'g'), 0, 0, ~0u}};
    hb_buffer_t* buffer = _files->buffer;
    hb_buffer_clear_contents(buffer);
    hb_buffer_add(buffer, left, 0);
    hb_buffer_add(buffer, right, 1);
    hb_buffer_set_content_type(buffer, HB_BUFFER_CONTENT_TYPE_UNICODE);
    hb_buffer_guess_segment_properties(buffer);
    // Must follow the guess, which would choose right to left for a script such as Hebrew.
    // `places[0]` has to belong to the left letter.
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    hb_shape(_files->measured, buffer, apart, std::size(apart));
    unsigned count = 0;
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
    // The pair was joined or split into other glyphs, so no distance between two letters can be
    // read from it.
    if (count != 2) return 0;
    return static_cast<float>(places[0].x_advance -
                              hb_font_get_glyph_h_advance(_files->measured, glyphs[0].codepoint)) *
           _unit;
}

std::vector<Typeface::Sign> Typeface::Set(std::span<const char32_t> letters, std::span<const unsigned> first,
                                          bool runsLeft) {
    hb_buffer_t* buffer = _files->buffer;
    hb_buffer_clear_contents(buffer);
    // Passes `first[i]` as the cluster number, which HarfBuzz hands back with each glyph. It
    // serves as an index into `signs` below, so it must be less than the number of letters.
    for (std::size_t i = 0; i < letters.size(); ++i) hb_buffer_add(buffer, letters[i], first[i]);
    hb_buffer_set_content_type(buffer, HB_BUFFER_CONTENT_TYPE_UNICODE);
    // Keeps signs apart that the typeface doesn't join, so that a line may break between them.
    hb_buffer_set_cluster_level(buffer, HB_BUFFER_CLUSTER_LEVEL_MONOTONE_CHARACTERS);
    hb_buffer_guess_segment_properties(buffer);
    hb_buffer_set_direction(buffer, runsLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_shape(_files->measured, buffer, nullptr, 0);
    unsigned count = 0;
    const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    std::vector<Sign> signs(letters.size());
    // Glyphs come in the order in which they stand from left to right, even if the text runs to
    // the left. Summing up advances thus works for both directions.
    for (unsigned i = 0; i < count; ++i) {
        Sign& sign = signs[glyphs[i].cluster];
        const Vector2 place(static_cast<float>(places[i].x_offset), static_cast<float>(places[i].y_offset));
        // The sign's advance so far is the pen position of this glyph within the sign, so it may
        // be increased only afterwards.
        const Glyph glyph{glyphs[i].codepoint, place * _unit + Vector2{sign.advance, 0}};
        // Leaves out stacked accents that would cover the line above or below.
        const Rect ink = Ink({{glyph}});
        // A glyph without ink has an empty box at 0 and passes. One that is left out still adds
        // its advance.
        if (ink.y > LowestInk && ink.Top() < HighestInk) sign.glyphs.push_back(glyph);
        sign.advance += static_cast<float>(places[i].x_advance) * _unit;
    }
    return signs;
}

Rect Typeface::Ink(const Sign& sign) const {
    float left = 0, bottom = 0, right = 0, top = 0;
    bool isFirst = true;
    for (const Glyph& glyph : sign.glyphs) {
        hb_glyph_extents_t extents;
        // Skips glyphs without ink, such as spaces, which would otherwise stretch the box to their
        // pen position.
        if (!hb_font_get_glyph_extents(_files->measured, glyph.number, &extents) || extents.width == 0)
            continue;
        const float x = glyph.place.x + static_cast<float>(extents.x_bearing) * _unit;
        const float y = glyph.place.y + static_cast<float>(extents.y_bearing) * _unit;
        const float x1 = x + static_cast<float>(extents.width) * _unit;
        // HarfBuzz measures from the top edge, with a negative height: a bearing of 700 and a
        // height of -710 put the bottom at -10.
        const float y0 = y + static_cast<float>(extents.height) * _unit;
        // The first glyph sets the edges, since starting from 0 would always include the pen.
        // Without any ink, the box stays empty at the pen.
        left = isFirst ? x : std::min(left, x);
        right = isFirst ? x1 : std::max(right, x1);
        top = isFirst ? y : std::max(top, y);
        bottom = isFirst ? y0 : std::min(bottom, y0);
        isFirst = false;
    }
    return {left, bottom, right - left, top - bottom};
}

Typeface::Drawing Typeface::Draw(const Sign& sign, int pixels) {
    if (!_files->OpenForDrawing()) return {};
    const FT_Face face = _files->drawn;
    const float size = static_cast<float>(pixels) * _look.scale;
    // The face keeps its size between calls. `pixels` is noted only after success, so a failed
    // size is tried again. FreeType takes 64ths of a point, and at 72 dpi a point is a pixel: 20
    // pixels at scale 1.1 are 22, passed as 1408.
    if (pixels != _files->pixels) {
        const FT_Error error =
            _isPainted ? FT_Select_Size(face, 0) : FT_Set_Char_Size(face, 0, std::lround(size * 64), 72, 72);
        if (error) return {};
        _files->pixels = pixels;
    }
    // An emoji font has its pictures in only one size. They are scaled below.
    const float own = _isPainted ? static_cast<float>(face->size->metrics.y_ppem) : size;
    std::vector<Drawing> pieces;
    for (const Glyph& glyph : sign.glyphs) {
        // A glyph that can't be loaded or rendered is left out, and the others are still drawn.
        if (FT_Load_Glyph(face, glyph.number, _isPainted ? FT_LOAD_COLOR : FT_LOAD_TARGET_LIGHT)) continue;
        // Converts the position from font sizes to pixels. Without the division, the typeface's scale would
        // count twice.
        const Vector2 place = glyph.place * (own / _look.scale);
        // Whole pixels go into the picture's position, and the rest shifts the outline before it
        // is rendered. Rounding down keeps that rest from 0 up to 1: -0.25 becomes -1 and 0.75,
        // which is 48 of 64 parts.
        const auto x = std::floor(place.x), y = std::floor(place.y);
        const FT_GlyphSlot slot = face->glyph;
        if (slot->format == FT_GLYPH_FORMAT_OUTLINE) {
            FT_Outline_Translate(&slot->outline, std::lround((place.x - x) * 64),
                                 std::lround((place.y - y) * 64));
            if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL)) continue;
        }
        if (slot->bitmap.width && slot->bitmap.rows)
            pieces.push_back(PictureOf(slot, slot->bitmap_left + static_cast<int>(x),
                                       slot->bitmap_top + static_cast<int>(y)));
    }
    Drawing drawing = Together(std::move(pieces));
    if (!drawing.pixels) return drawing;
    if (_isPainted) {
        const auto scaled = [share = size / own](int length) {
            return static_cast<int>(std::lround(static_cast<float>(length) * share));
        };
        // At small sizes a side could round to 0, hence the minimum of one pixel.
        drawing.pixels = drawing.pixels->Resized(std::max(scaled(drawing.pixels->Width()), 1),
                                                 std::max(scaled(drawing.pixels->Height()), 1));
        drawing.left = scaled(drawing.left);
        drawing.top = scaled(drawing.top);
    }
    // Thickened manages one pixel at a time, so 2.5 pixels take steps of 1, 1 and 0.5. Even a
    // partial step adds a whole pixel of border, so the corner always moves by one. An emoji font
    // needs a weight of 0 to keep its colours.
    for (float rest = _look.weight * static_cast<float>(pixels); rest > 0.05f; --rest) {
        drawing.pixels = Thickened(*drawing.pixels, std::min(rest, 1.f));
        --drawing.left;
        ++drawing.top;
    }
    return drawing;
}
