#include "engine/draw/Font.h"

#include "engine/core/Log.h"
#include "engine/data/Unicode.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/BitmapSizes.h"
#include "engine/draw/Typeface.h"
#include "engine/draw/WritingSystems.h"

#include <array>
#include <cmath>
#include <deque>
#include <unordered_map>
#include <vector>

namespace {
constexpr int LargestSize = 400;
/// The largest width or height of a letter with its accents, in font sizes. A larger one stays invisible.
constexpr float LongestSign = 16;
constexpr std::size_t PlentyOfBytes = 6 << 20, PlentyOfWords = 10'000;

/// The typefaces in order of preference: a later one draws what the earlier ones lack.
constexpr Typeface::Look Typefaces[] = {{"truetype/quicksand/Quicksand-Bold.ttf", 0.95f, 0.022f},
                                        {"opentype/cantarell/Cantarell-ExtraBold.otf", 0.96f, 0.008f},
                                        {"truetype/noto/NotoColorEmoji.ttf", 0.852f},
                                        {"truetype/noto/NotoSansArabicUI-Bold.ttf", 0.9f, 0.01f},
                                        {"truetype/dejavu/DejaVuSans-Bold.ttf", 0.9f},
                                        {"truetype/motoya-l-maruberi/MTLmr3m.ttf", 0.9f, 0.028f},
                                        {"truetype/wqy/wqy-microhei.ttc", 0.9f, 0.022f},
                                        {"truetype/noto/NotoSansDevanagariUI-Bold.ttf", 0.9f, 0.016f},
                                        {"truetype/noto/NotoSansBengaliUI-Bold.ttf", 0.9f, 0.01f},
                                        {"truetype/noto/NotoSansTamilUI-Bold.ttf", 0.9f},
                                        {"truetype/noto/NotoSansTeluguUI-Bold.ttf", 0.9f},
                                        {"truetype/noto/NotoSansThaiUI-Bold.ttf", 0.9f}};

std::size_t bytesInUse = 0;

/// Numbers from here on stand for shaped signs, such as several joined letters. All numbers of Unicode are
/// smaller.
constexpr char32_t FirstSign = 0x110000;
/// Letters with smaller numbers, such as Latin and Cyrillic ones, are looked up in an array instead of a hash
/// map.
constexpr char32_t FewLetters = 0x500;

bool IsNarrowSpace(char32_t letter) {
    return letter == 0x202F || letter == 0x2009;
}

/// Draws a shape onto the target, dimmed to `share`. Each pixel keeps the brighter one of its old and its new
/// value.
void LayDown(std::uint8_t* __restrict target, std::span<const std::uint8_t> shape, float share) {
    const auto strength = static_cast<std::uint16_t>(share * 256);
    for (std::size_t i = 0; i < shape.size(); ++i)
        target[i] = std::max(target[i], static_cast<std::uint8_t>(shape[i] * strength >> 8));
}

/// Returns a white shape that is `radius` pixels wider on all sides. It combines copies of the original, one
/// at each pixel of a round brush.
std::shared_ptr<Bitmap> Widened(const Bitmap& from, float radius) {
    const int reach = static_cast<int>(std::ceil(radius + 0.5f));
    const int width = from.Width() + 2 * reach, height = from.Height() + 2 * reach;
    // `shape` and `wide` have rows of the same length. So LayDown can draw the whole shape in one loop, which
    // the compiler can vectorise.
    const int count = (from.Height() - 1) * width + from.Width();
    std::vector<std::uint8_t> shape(count), wide(width * height);
    for (int y = 0; y < from.Height(); ++y)
        for (int x = 0; x < from.Width(); ++x) shape[y * width + x] = from.Row(y)[x] >> 24;
    // `swept` combines copies of the shape, one for each solid pixel in the brush's present row. From the
    // edge to the middle, rows never get narrower, so the loop only adds copies.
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

} // namespace

struct Font::Faces {
    /// A glyph cluster (see Typeface::Sign), with its measures and its typeface.
    struct Known {
        Typeface* face = nullptr;
        Typeface::Sign sign;
        Metrics metrics;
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

    std::deque<Typeface> faces;
    std::array<const Known*, FewLetters> few{};
    std::unordered_map<char32_t, Known> letters;
    std::deque<Known> signs;
    /// The number that stands for each shaped sign. The keys are made of the sign's typeface, width and
    /// glyphs.
    std::unordered_map<std::string, char32_t> numbers;
    std::unordered_map<std::uint64_t, float> kerning;
    std::unordered_map<std::u32string, std::u32string> words;
    std::unordered_map<Key, Drawn, KeyHash> glyphs;
    BitmapSizes steps;

    Faces() {
        for (const Typeface::Look& look : Typefaces) faces.emplace_back(look);
        if (!FaceWith(U" ")) LogWarning("No font was found: texts stay unseen");
    }

    /// Returns the first typeface that has all visible letters of the sign, or else the first one that is
    /// installed. Null if no typeface is installed.
    Typeface* FaceWith(std::u32string_view sign) {
        Typeface* any = nullptr;
        for (Typeface& face : faces) {
            if (!face.Open()) continue;
            const auto has = [&](char32_t letter) {
                return WritingSystems::IsUnseen(letter) || face.Has(letter);
            };
            if (std::ranges::all_of(sign, has)) return &face;
            if (!any) any = &face;
        }
        return any;
    }

    static Known MakeKnown(Typeface* face, Typeface::Sign sign) {
        Rect ink = face->Ink(sign);
        if (std::max(ink.width, ink.height) > LongestSign) {
            sign.glyphs.clear();
            ink = {};
        }
        const float advance = sign.advance;
        return {face, std::move(sign), {advance, ink, face->IsPainted()}};
    }

    Known MakeLetter(char32_t letter) {
        if (letter == Nothing) return {};
        const bool isNarrow = IsNarrowSpace(letter);
        if (isNarrow) letter = U' ';
        Typeface* face = FaceWith({&letter, 1});
        if (!face) return {nullptr, {}, {0.55f, {0.05f, 0, 0.45f, 0.6f}}};
        Typeface::Sign sign = face->Plain(letter);
        if (isNarrow) sign.advance *= 0.6f;
        return MakeKnown(face, std::move(sign));
    }

    const Known& Of(char32_t letter) {
        if (letter >= FirstSign) return signs[letter - FirstSign];
        if (letter < FewLetters && few[letter]) return *few[letter];
        auto known = letters.find(letter);
        if (known == letters.end()) known = letters.emplace(letter, MakeLetter(letter)).first;
        if (letter < FewLetters) few[letter] = &known->second;
        return known->second;
    }

    /// Returns the number that stands for a shaped sign. A new sign is added to `signs`.
    char32_t NumberOf(Typeface* face, Typeface::Sign sign) {
        std::string looks(reinterpret_cast<const char*>(&face), sizeof face);
        looks.append(reinterpret_cast<const char*>(&sign.advance), sizeof sign.advance);
        for (const Typeface::Glyph& glyph : sign.glyphs)
            looks.append(reinterpret_cast<const char*>(&glyph), sizeof glyph);
        const auto next = static_cast<char32_t>(FirstSign + signs.size());
        const auto [known, isNew] = numbers.try_emplace(std::move(looks), next);
        if (isNew) signs.push_back(MakeKnown(face, std::move(sign)));
        return known->second;
    }

    /// Does the work of Font::Set for a word that isn't cached. Shapes it in pieces of one script and one
    /// typeface.
    std::u32string SetWord(std::u32string_view word, bool runsLeft) {
        std::u32string shown(word.size(), Nothing);
        std::vector<unsigned> first; // for each letter of the piece, the index at which its sign begins
        std::size_t pieceAt = 0;
        Typeface* face = nullptr;
        std::uint32_t script = 0;
        const auto finish = [&] {
            if (face) {
                std::vector<Typeface::Sign> set =
                    face->Set(word.substr(pieceAt, first.size()), first, runsLeft);
                for (std::size_t i = 0; i < set.size(); ++i)
                    if (!set[i].glyphs.empty()) shown[pieceAt + i] = NumberOf(face, std::move(set[i]));
            }
            face = nullptr;
            first.clear();
        };
        const auto count = [](std::string_view letters) {
            std::size_t length = 0;
            for (; !letters.empty(); ++length) TakeLetter(letters);
            return length;
        };
        std::string text;
        for (const char32_t letter : word) AppendLetter(text, letter);
        std::string_view rest = text;
        for (std::size_t at = 0; at < word.size();) {
            const std::string_view taken = TakeSign(rest), leftOut(taken.end(), rest.begin());
            const std::size_t length = count(taken);
            const std::u32string_view sign = word.substr(at, length);
            const bool isUnseen = std::ranges::all_of(sign, WritingSystems::IsUnseen);
            if (!isUnseen && length == 1 && Typeface::StandsAlone(sign[0])) {
                finish();
                shown[at] = sign[0];
            } else if (!isUnseen) {
                Typeface* const own = FaceWith(sign);
                const std::uint32_t ownScript = Typeface::Script(sign[0]);
                if (own != face || ownScript != script) finish();
                if (!face) pieceAt = at;
                face = own;
                script = ownScript;
            }
            // Invisible letters are shaped with the others, because they may keep their neighbours from
            // joining.
            if (face) first.insert(first.end(), length, static_cast<unsigned>(at - pieceAt));
            if (!leftOut.empty()) finish(); // a piece of the word must have no gaps
            at += length + count(leftOut);
        }
        finish();
        return shown;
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
        const Known& known = Of(key.letter);
        if (!known.face) return {};
        Typeface::Drawing drawing = known.face->Draw(known.sign, key.pixels);
        Drawn drawn;
        drawn.left = drawing.left;
        drawn.top = drawing.top;
        drawn.pixels = std::move(drawing.pixels);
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
        found->second.lastFrame = BitmapSizes::Frame();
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
    return _faces->Of(letter).metrics;
}

std::u32string_view Font::Set(std::u32string_view word, bool runsLeft) {
    std::u32string key(word);
    key += runsLeft ? U'<' : U'>';
    auto& words = _faces->words;
    const auto known = words.find(key);
    if (known != words.end()) return known->second;
    if (words.size() >= PlentyOfWords) words.clear();
    return words.emplace(std::move(key), _faces->SetWord(word, runsLeft)).first->second;
}

float Font::Kerning(char32_t left, char32_t right) {
    if (left >= FirstSign || right >= FirstSign) return 0; // a shaped sign's width includes its kerning
    if (IsNarrowSpace(left) || IsNarrowSpace(right)) return 0;
    const auto [known, isNew] = _faces->kerning.try_emplace(static_cast<std::uint64_t>(left) << 32 | right);
    if (!isNew) return known->second;
    const Faces::Known& one = _faces->Of(left);
    const bool isPair = one.face && one.face == _faces->Of(right).face;
    return known->second = isPair ? one.face->Kerning(left, right) : 0;
}

const Font::Glyph& Font::Draw(char32_t letter, int pixels, float outline) {
    return _faces->Find(
        {letter, std::clamp(pixels, 1, LargestSize), static_cast<int>(std::lround(outline * 4))});
}

int Font::PixelsFor(float wanted, float own) {
    if (_faces->steps.IsSteady(wanted, own)) return std::min(BitmapSizes::Whole(wanted), LargestSize);
    // While a text grows to its size at rest, two font sizes are enough: that one and half of it. Each
    // further size would need new bitmaps of its letters.
    const int step = BitmapSizes::Step(wanted, own), rest = BitmapSizes::AtRest(own);
    return std::min(step > rest ? step : step > rest / 2 ? rest : rest / 2, LargestSize);
}

void Font::DropOld() {
    if (const unsigned frame = BitmapSizes::Forgotten()) Main()._faces->DropUpTo(frame);
    // Keeps the letters that the last frame showed, because rendering all of them at once would take too long
    // for one frame.
    if (bytesInUse >= BitmapSizes::RoomFor(PlentyOfBytes)) Main()._faces->DropUpTo(BitmapSizes::Frame() - 1);
}

void Font::DropAll() {
    Main()._faces->glyphs.clear();
    bytesInUse = 0;
}
