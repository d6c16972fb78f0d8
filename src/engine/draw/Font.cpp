#include "engine/draw/Font.h"

#include "engine/core/Log.h"
#include "engine/data/Unicode.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/SizeSteps.h"

#include <SDL_ttf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cmath>
#include <filesystem>
#include <span>
#include <unordered_map>
#include <vector>

namespace {
constexpr int MeasuredSize = 200;
constexpr int LargestSize = 400;
constexpr std::size_t PlentyOfBytes = 6 << 20;

/// Typefaces are brought to one height and one weight, so that they can stand in the same line.
struct Typeface {
    const char* file;
    float scale = 1;
    float weight = 0;            ///< added to each side of a stroke, as a share of the size
    const char* script = "Latn"; ///< whose rules say where accents go
    int painted = 0;             ///< its letters are coloured pictures of this height in pixels
};
/// The first is the game's; the others lend the letters it lacks, the second one Cyrillic. Those that nobody
/// needs are never opened.
constexpr Typeface Typefaces[] = {{"quicksand/Quicksand-Bold.ttf", 0.95f, 0.022f},
                                  {"eurofurence/eurof75.ttf", 1.07f, 0.013f, "Cyrl"},
                                  {"noto/NotoColorEmoji.ttf", 1, 0, "Zyyy", 128},
                                  {"noto/NotoSansArabicUI-Bold.ttf", 0.9f, 0, "Arab"},
                                  {"dejavu/DejaVuSans-Bold.ttf", 0.9f, 0, "Hebr"},
                                  {"wqy/wqy-microhei.ttc", 0.9f, 0.022f, "Hani"},
                                  {"noto/NotoSansDevanagariUI-Bold.ttf", 0.9f, 0, "Deva"},
                                  {"noto/NotoSansBengaliUI-Bold.ttf", 0.9f, 0, "Beng"},
                                  {"noto/NotoSansTamilUI-Bold.ttf", 0.9f, 0, "Taml"},
                                  {"noto/NotoSansTeluguUI-Bold.ttf", 0.9f, 0, "Telu"},
                                  {"noto/NotoSansThaiUI-Bold.ttf", 0.9f, 0, "Thai"}};
const std::filesystem::path FontFolder = "/usr/share/fonts/truetype";

std::size_t bytesInUse = 0;

/// Behind all letters that there are: numbers of signs that are made of several.
constexpr char32_t FirstSign = 0x110000;

/// Asks for another look or joins its neighbours: a font needn't have it.
bool OnlySteers(char32_t letter) {
    return letter == 0x200D || (letter >= 0xFE00 && letter < 0xFE10);
}

/// Keeps whichever is brighter, the target or so much of the shape.
void LayDown(std::uint8_t* __restrict target, std::span<const std::uint8_t> shape, float share) {
    const auto strength = static_cast<std::uint16_t>(share * 256);
    for (std::size_t i = 0; i < shape.size(); ++i)
        target[i] = std::max(target[i], static_cast<std::uint8_t>(shape[i] * strength >> 8));
}

/// From a plain file the library would fetch each letter with a dozen calls to the system. Empty if it is
/// missing.
std::string_view MappedForGood(const std::filesystem::path& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return {};
    const auto size = static_cast<std::size_t>(lseek(file, 0, SEEK_END));
    const void* bytes = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
    close(file);
    return bytes == MAP_FAILED ? std::string_view() : std::string_view(static_cast<const char*>(bytes), size);
}

/// Widens white shapes by a round brush: for each of its pixels, the whole shape is laid down once more.
std::shared_ptr<Bitmap> Widened(const Bitmap& from, float radius) {
    const int reach = static_cast<int>(std::ceil(radius + 0.5f));
    const int width = from.Width() + 2 * reach, height = from.Height() + 2 * reach;
    // Rows of both are equally long, so that a move is one step along them all, which the compiler
    // vectorises.
    const int count = (from.Height() - 1) * width + from.Width();
    std::vector<std::uint8_t> shape(count), wide(width * height);
    for (int y = 0; y < from.Height(); ++y)
        for (int x = 0; x < from.Width(); ++x) shape[y * width + x] = from.Row(y)[x] >> 24;
    // The solid part of a row of the brush is laid down as one: `swept`, which widens from row to row.
    std::vector<std::uint8_t> swept(count + 2 * reach);
    for (int y = reach, solid = 0; y >= 0; --y) {
        const auto cover = [&](int x) {
            return radius + 0.5f - std::sqrt(static_cast<float>(x * x + y * y));
        };
        for (; cover(solid) >= 1; ++solid)
            for (const int x : {reach - solid, reach + solid}) LayDown(&swept[x], shape, 1);
        for (const int row : {reach - y, reach + y}) {
            LayDown(&wide[row * width], swept, 1);
            for (int rim = solid; cover(rim) > 0; ++rim)
                for (const int x : {reach - rim, reach + rim})
                    LayDown(&wide[row * width + x], shape, cover(rim));
        }
    }
    auto result = std::make_shared<Bitmap>(width, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) result->Row(y)[x] = wide[y * width + x] * 0x01010101u;
    return result;
}

/// Moves the edges of white shapes outwards by at most one pixel. Unlike a brush it can add a mere fraction,
/// which is all that small letters need.
std::shared_ptr<Bitmap> Thickened(const Bitmap& from, float by) {
    const int width = from.Width() + 2, height = from.Height() + 2, pitch = width + 2;
    std::vector<int> padded(pitch * (height + 2));
    for (int y = 0; y < from.Height(); ++y)
        for (int x = 0; x < from.Width(); ++x) padded[(y + 2) * pitch + x + 2] = from.Row(y)[x] >> 24;
    auto result = std::make_shared<Bitmap>(width, height);
    const int gain = static_cast<int>(by * 255);
    for (int y = 0; y < height; ++y) {
        std::uint32_t* row = result->Row(y);
        const int* at = &padded[(y + 1) * pitch + 1];
        for (int x = 0; x < width; ++x, ++at) {
            // How far the edge is from filling this pixel shows in it and in its fullest neighbour.
            const int fullest = std::max({*at, at[-1], at[1], at[-pitch], at[pitch]});
            row[x] = std::clamp(*at + fullest - 255 + gain, *at, 255) * 0x01010101u;
        }
    }
    return result;
}
} // namespace

struct Font::Faces {
    struct Face {
        const Typeface* type;
        bool isTried = false;
        TTF_Font* measured = nullptr; ///< in one large size
        TTF_Font* drawn = nullptr;    ///< in whatever size was drawn last
        int pixels = 0;               ///< that size

        /// False when the typeface isn't there.
        bool Open() {
            if (std::exchange(isTried, true)) return drawn;
            const std::string_view file = MappedForGood(FontFolder / type->file);
            if (file.empty()) return false;
            const auto open = [&](int size, int hinting) {
                SDL_RWops* bytes = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
                TTF_Font* font = TTF_OpenFontRW(bytes, SDL_TRUE, size);
                if (font) TTF_SetFontHinting(font, hinting);
                if (font) TTF_SetFontScriptName(font, type->script);
                return font;
            };
            measured = open(MeasuredSize, TTF_HINTING_NONE);
            if (measured) drawn = open(24, TTF_HINTING_LIGHT);
            return drawn;
        }

        /// What a pixel of the measured font is of a text's size.
        float Share() const {
            return type->scale / static_cast<float>(type->painted ? type->painted : MeasuredSize);
        }
        bool Resize(int wanted) {
            if (type->painted) return true;
            // Sizes are whole points; the resolution gives the fraction.
            const auto dots = static_cast<unsigned>(std::lround(72 * type->scale));
            if (wanted != pixels) pixels = TTF_SetFontSizeDPI(drawn, wanted, dots, dots) == 0 ? wanted : 0;
            return pixels > 0;
        }
    };
    struct Key {
        char32_t letter;
        int pixels;
        int outline; ///< in quarters of a pixel
        bool operator==(const Key&) const = default;
    };
    struct KeyHash {
        std::size_t operator()(const Key& key) const {
            return (key.letter * 0x9e3779b97f4a7c15u) ^ (key.pixels * 0xff51afd7u) ^
                   (key.outline * 0xc4ceb9feu);
        }
    };
    struct Drawn : Glyph {
        std::shared_ptr<Bitmap> pixels;
        unsigned lastFrame = 0;
    };

    std::vector<Face> faces;
    std::vector<std::string> signs;
    std::unordered_map<std::string, char32_t> numbers; ///< of the signs
    std::unordered_map<char32_t, Metrics> metrics{{Nothing, {}}};
    std::unordered_map<char32_t, Face*> faceOf;
    std::unordered_map<Key, Drawn, KeyHash> glyphs;
    SizeSteps steps;

    Faces() {
        if (TTF_Init() != 0) return;
        for (const Typeface& type : Typefaces) faces.push_back({&type});
        if (!FaceOf(U' ')) LogWarning("No font was found: texts stay unseen");
    }
    ~Faces() {
        for (const Face& face : faces) {
            if (face.measured) TTF_CloseFont(face.measured);
            if (face.drawn) TTF_CloseFont(face.drawn);
        }
        if (TTF_WasInit()) TTF_Quit();
    }

    /// The letters of a sign, or null for a plain letter.
    const char* Sign(char32_t letter) const {
        return letter < FirstSign ? nullptr : signs[letter - FirstSign].c_str();
    }

    bool Provides(const Face& face, char32_t letter) const {
        if (letter < FirstSign) return TTF_GlyphIsProvided32(face.measured, letter) != 0;
        for (std::string_view rest = signs[letter - FirstSign]; !rest.empty();)
            if (const char32_t one = TakeLetter(rest); !OnlySteers(one) && !Provides(face, one)) return false;
        return true;
    }

    /// The first that has the letter, or else any: it draws a box.
    Face* FaceWith(char32_t letter) {
        Face* any = nullptr;
        for (Face& face : faces) {
            if (!face.Open()) continue;
            if (Provides(face, letter)) return &face;
            if (!any) any = &face;
        }
        return any;
    }

    Face* FaceOf(char32_t letter) {
        const auto [known, fresh] = faceOf.try_emplace(letter, nullptr);
        if (fresh) known->second = FaceWith(letter);
        return known->second;
    }

    Drawn Draw(const Key& key) {
        if (key.outline > 0) {
            const Drawn& plain = Find({key.letter, key.pixels, 0});
            if (!plain.pixels) return {};
            Drawn wide;
            wide.pixels = Widened(*plain.pixels, static_cast<float>(key.outline) / 4);
            const int reach = (wide.pixels->Width() - plain.pixels->Width()) / 2;
            wide.left = plain.left - reach;
            wide.top = plain.top + reach;
            return wide;
        }
        Face* face = FaceOf(key.letter);
        if (!face || !face->Resize(key.pixels)) return {};
        constexpr SDL_Color white{255, 255, 255, 255};
        const char* const sign = Sign(key.letter);
        int left = 0, right = 0, bottom = 0, top = 0, advance = 0;
        if (!sign) TTF_GlyphMetrics32(face->drawn, key.letter, &left, &right, &bottom, &top, &advance);
        SDL_Surface* surface = sign ? TTF_RenderUTF8_Blended(face->drawn, sign, white)
                                    : TTF_RenderGlyph32_Blended(face->drawn, key.letter, white);
        if (!surface) return {};
        const auto row = [surface](int y) {
            return reinterpret_cast<const std::uint32_t*>(static_cast<const char*>(surface->pixels) +
                                                          y * surface->pitch);
        };
        int x0 = surface->w, y0 = surface->h, x1 = -1, y1 = -1;
        for (int y = 0; y < surface->h; ++y)
            for (int x = 0; x < surface->w; ++x)
                if (row(y)[x] >> 24) {
                    x0 = std::min(x0, x);
                    x1 = std::max(x1, x);
                    y0 = std::min(y0, y);
                    y1 = y;
                }
        Drawn drawn;
        if (x1 >= 0) {
            drawn.pixels = std::make_shared<Bitmap>(x1 - x0 + 1, y1 - y0 + 1);
            for (int y = y0; y <= y1; ++y)
                for (int x = x0; x <= x1; ++x)
                    drawn.pixels->Row(y - y0)[x - x0] =
                        face->type->painted ? row(y)[x] : (row(y)[x] >> 24) * 0x01010101u;
            // The surface begins at the pen and the font's ascent, or where the letter reaches beyond them.
            drawn.left = x0 + std::min(left, 0);
            drawn.top = std::max(top, TTF_FontAscent(face->drawn)) - y0;
            if (face->type->painted) {
                const float share = face->Share() * static_cast<float>(key.pixels);
                const auto scaled = [share](int length) {
                    return static_cast<int>(std::lround(static_cast<float>(length) * share));
                };
                drawn.pixels = drawn.pixels->Resized(std::max(scaled(drawn.pixels->Width()), 1),
                                                     std::max(scaled(drawn.pixels->Height()), 1));
                drawn.left = scaled(drawn.left);
                drawn.top = scaled(drawn.top);
            }
            for (float rest = face->type->weight * static_cast<float>(key.pixels); rest > 0.05f; --rest) {
                drawn.pixels = Thickened(*drawn.pixels, std::min(rest, 1.f));
                --drawn.left;
                ++drawn.top;
            }
        }
        SDL_FreeSurface(surface);
        return drawn;
    }

    const Drawn& Find(const Key& key) {
        auto found = glyphs.find(key);
        if (found == glyphs.end()) {
            Drawn drawn = Draw(key);
            drawn.bitmap = drawn.pixels.get();
            if (drawn.bitmap) bytesInUse += drawn.bitmap->Bytes();
            found = glyphs.emplace(key, std::move(drawn)).first;
        }
        found->second.lastFrame = SizeSteps::Frame();
        return found->second;
    }

    void DropUpTo(unsigned frame) {
        std::erase_if(glyphs, [frame](const auto& entry) {
            const Drawn& drawn = entry.second;
            if (drawn.lastFrame <= frame && drawn.bitmap) bytesInUse -= drawn.bitmap->Bytes();
            return drawn.lastFrame <= frame;
        });
    }
};

Font& Font::Main() {
    static Font font;
    return font;
}

Font::Font()
    : _faces(std::make_shared<Faces>()) {}

const Font::Metrics& Font::Measure(char32_t letter) {
    const auto [known, fresh] = _faces->metrics.try_emplace(letter);
    if (!fresh) return known->second;
    Metrics& metrics = known->second;
    metrics = {0.55f, {0.05f, 0, 0.45f, 0.6f}};
    const Faces::Face* face = _faces->FaceOf(letter);
    if (!face) return metrics;
    int left = 0, right = 0, bottom = 0, top = 0, advance = 0;
    if (const char* sign = _faces->Sign(letter)) {
        TTF_SizeUTF8(face->measured, sign, &advance, nullptr);
        right = advance;
        bottom = TTF_FontDescent(face->measured);
        top = TTF_FontAscent(face->measured);
    } else if (TTF_GlyphMetrics32(face->measured, letter, &left, &right, &bottom, &top, &advance) != 0) {
        return metrics;
    }
    const float share = face->Share();
    metrics.advance = static_cast<float>(advance) * share;
    metrics.ink = {static_cast<float>(left) * share, static_cast<float>(bottom) * share,
                   static_cast<float>(right - left) * share, static_cast<float>(top - bottom) * share};
    metrics.isPainted = face->type->painted > 0;
    return metrics;
}

char32_t Font::Joined(std::string_view letters) {
    std::string_view rest = letters;
    const char32_t first = TakeLetter(rest);
    if (rest.empty()) return first;
    const auto next = static_cast<char32_t>(FirstSign + _faces->signs.size());
    const auto [known, isNew] = _faces->numbers.try_emplace(std::string(letters), next);
    if (isNew) _faces->signs.emplace_back(letters);
    return known->second;
}

float Font::Kerning(char32_t left, char32_t right) {
    const Faces::Face* face = _faces->FaceOf(left);
    if (!face || face != _faces->FaceOf(right)) return 0;
    return static_cast<float>(TTF_GetFontKerningSizeGlyphs32(face->measured, left, right)) * face->Share();
}

const Font::Glyph& Font::Draw(char32_t letter, int pixels, float outline) {
    return _faces->Find(
        {letter, std::clamp(pixels, 1, LargestSize), static_cast<int>(std::lround(outline * 4))});
}

int Font::PixelsFor(float wanted, float own) {
    if (_faces->steps.IsSteady(wanted, own)) return std::min(SizeSteps::Whole(wanted), LargestSize);
    // A text that pops up would want every letter in a dozen steps; its size at rest and half of that do as
    // well.
    const int step = SizeSteps::Step(wanted, own), rest = SizeSteps::AtRest(own);
    return std::min(step > rest ? step : step > rest / 2 ? rest : rest / 2, LargestSize);
}

void Font::DropOld() {
    if (const unsigned frame = SizeSteps::Forgotten()) Main()._faces->DropUpTo(frame);
    // What is on the screen stays: a frame in which all of it were drawn anew would take too long.
    if (bytesInUse >= SizeSteps::RoomFor(PlentyOfBytes)) Main()._faces->DropUpTo(SizeSteps::Frame() - 1);
}

void Font::DropAll() {
    Main()._faces->glyphs.clear();
    bytesInUse = 0;
}
