#include "engine/draw/TextLayout.h"

#include "engine/data/Unicode.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Font.h"
#include "engine/draw/LineBreaks.h"
#include "engine/draw/WritingSystems.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>

namespace {
/// Replaces "<" in a text from outside, so that it never begins a mark. The letter is from Unicode's range
/// for private use.
constexpr char32_t HarmlessBracket = 0xE03C;
constexpr char32_t LineEnd = '\n';
constexpr float CapitalHeight = 0.7f;
constexpr float BoldWidening = 0.02f;

bool IsBlank(const TextLetter& letter) {
    return LineBreaks::IsSpace(letter.letter) || letter.sign == Font::Nothing;
}

bool CutsWord(const std::vector<TextLetter>& letters, std::size_t lineFrom, std::size_t lineTo) {
    return lineTo != lineFrom && lineTo < letters.size() && letters[lineTo].letter != LineEnd &&
           LineBreaks::CutsWord(letters[lineTo - 1], letters[lineTo]);
}

/// Parses a text with marks such as <b> into letters. Each letter gets the style that the marks before it
/// have set.
class MarkReader {
public:
    MarkReader(const TextStyle& style, std::vector<TextLetter>& letters)
        : _style(style)
        , _letters(letters) {}

    /// Adds the letters of a text. False if WritingSystems::Shape has to prepare some of them, such as Arabic
    /// ones.
    bool Read(std::string_view text) {
        while (!text.empty()) {
            if (_style.marked && text.front() == '<') {
                const std::size_t end = text.find('>');
                if (end != text.npos && Mark(text.substr(1, end - 1))) {
                    text.remove_prefix(end + 1);
                    continue;
                }
            }
            Add(TakeLetter(text));
        }
        return _isPlain;
    }

private:
    void Add(char32_t letter) {
        if (letter == '\r') return;
        if (letter == HarmlessBracket) letter = '<';
        _isPlain &= IsPlain(letter);
        TextLetter added;
        added.letter = added.sign = letter;
        added.size = _sizes.empty() ? 1 : _sizes.back();
        added.bold = _bold > 0;
        added.hasColor = !_colors.empty();
        if (added.hasColor) added.color = _colors.back();
        added.look = _looks.empty() ? nullptr : _looks.back();
        _letters.push_back(added);
    }

    /// Applies the mark that stands between "<" and ">". False if that fails: the mark is then shown as text.
    bool Mark(std::string_view mark) {
        if (mark == "br") return Add(LineEnd), true;
        if (mark == "b") return ++_bold, true;
        if (mark == "/b") return _bold = std::max(0, _bold - 1), true;
        if (mark == "/size") return End(_sizes);
        if (mark == "/color") return End(_colors);
        if (mark == "/material") return End(_looks);
        const std::size_t equals = mark.find('=');
        if (equals == mark.npos) return false;
        const std::string_view name = mark.substr(0, equals);
        std::string_view value = mark.substr(equals + 1);
        if (value.size() >= 2 && value.front() == '"' && value.back() == '"')
            value = value.substr(1, value.size() - 2);
        if (name == "size") return Size(value);
        if (name == "color") {
            Color color = _colors.empty() ? Color() : _colors.back();
            const bool known = Color::Parse(value, color);
            if (known) _colors.push_back(color);
            return known;
        }
        if (name == "material") return _looks.push_back(&Material(value).Look()), true;
        return false;
    }

    bool Size(std::string_view value) {
        const bool share = value.ends_with('%');
        double size = 0;
        if (!ParseReal(share ? value.substr(0, value.size() - 1) : value, size) || !(size > 0)) return false;
        _sizes.push_back(
            std::clamp(static_cast<float>(share ? size / 100 : size / _style.size), 0.05f, 20.f));
        return true;
    }

    template <class T>
    static bool End(std::vector<T>& open) {
        if (!open.empty()) open.pop_back();
        return true;
    }

    const TextStyle& _style;
    std::vector<TextLetter>& _letters;
    std::vector<float> _sizes;
    std::vector<Color> _colors;
    std::vector<const MaterialLook*> _looks;
    int _bold = 0;
    bool _isPlain = true;
};
} // namespace

std::string PlainText(std::string_view foreign) {
    std::string harmless;
    for (const char letter : foreign)
        if (letter == '<')
            AppendLetter(harmless, HarmlessBracket);
        else
            harmless += letter;
    return WritingSystems::Isolated(harmless);
}

void TextLayout::Build(std::string_view text, const TextStyle& style, const Rect& box) {
    _letters.clear();
    _isShaped = !MarkReader(style, _letters).Read(text);
    if (_isShaped) WritingSystems::Shape(_letters);
    Measure();
    Fit(style, box);
    std::vector<Line> lines = Break(_fontSize, box.width, style.wrap);
    // Breaks centred text at a smaller width that needs no more lines, so that its lines are about equally
    // long.
    const bool isBalanced = style.wrap && style.align == TextAlign::Center && lines.size() > 1;
    for (float low = box.width / 2, high = box.width;
         isBalanced && high - low > std::max(box.width / 24, 1.f);) {
        const float middle = (low + high) / 2;
        std::vector<Line> narrower = Break(_fontSize, middle, true);
        const bool isAsGood =
            narrower.size() == lines.size() && std::ranges::none_of(narrower, [&](const Line& line) {
                return CutsWord(_letters, line.from, line.to);
            });
        if (isAsGood) lines = std::move(narrower);
        (isAsGood ? high : low) = middle;
    }
    Place(lines, style, box);
}

/// Sets the advance of all letters, and the kerning of those that run to the right.
void TextLayout::Measure() {
    Font& font = Font::Main();
    for (std::size_t i = 0; i < _letters.size(); ++i) {
        TextLetter& letter = _letters[i];
        letter.advance = font.Measure(letter.sign).advance;
        if (i > 0 && letter.level % 2 == 0) letter.kerning = font.Kerning(_letters[i - 1].sign, letter.sign);
    }
}

bool TextLayout::Update(const std::string& text, const TextStyle& style, const Rect& box) {
    if (_built && text == _text && style == _style && box == _box) return false;
    _text = text;
    _style = style;
    _box = box;
    _built = true;
    Build(text, style, box);
    return true;
}

Vector2 TextLayout::WantedSize(std::string_view text, const TextStyle& style, float width) {
    TextLayout layout;
    layout.Build(text, style, {0, 0, width, 1e9f});
    return layout.Size();
}

namespace {
struct BrokenLine {
    std::size_t to; ///< the first letter after the line
    float width;
};

/// Finds where the line that begins at `from` ends: at a line feed, at the end of the text, or where it must
/// break to fit into `room`.
BrokenLine BreakLine(const std::vector<TextLetter>& letters, std::size_t from, float size, float room) {
    float width = 0, pen = 0; // length of the line without the spaces at its end, and with them
    std::optional<BrokenLine> lastBreak, lastWord;
    std::size_t i = from;
    for (; i < letters.size() && letters[i].letter != LineEnd; ++i) {
        const TextLetter& letter = letters[i];
        // Skips a letter that takes no room. After a space at the line's end, it would otherwise add the
        // space to `width`.
        if (letter.sign == Font::Nothing) continue;
        const bool isFirst = i == from;
        const float end = pen + ((isFirst ? 0 : letter.kerning) + letter.advance) * letter.size * size;
        if (LineBreaks::IsSpace(letter.letter)) {
            lastBreak = {i + 1, width};
            // Avoids a line that ends with a single letter, such as "a".
            const bool isAlone = i > from && LineBreaks::IsAlphabetic(letters[i - 1].letter) &&
                                 (i == from + 1 || LineBreaks::IsSpace(letters[i - 2].letter));
            if (!isAlone) lastWord = lastBreak;
        } else {
            if (!isFirst && LineBreaks::MayBreakBetween(letters[i - 1], letter)) {
                lastBreak = {i, width};
                if (LineBreaks::BeginsWord(letters[i - 1], letter)) lastWord = lastBreak;
            }
            if (!isFirst && end > room + 0.01f) {
                // Prefers a break between words, if the line is then more than a quarter full.
                if (lastWord && lastWord->width > room / 4) return *lastWord;
                // Breaks at the last allowed position. If there is none, cuts the word, which is too long for
                // a line.
                return lastBreak.value_or(BrokenLine{i, width});
            }
            width = end;
            if (!isFirst && LineBreaks::JoinsWords(letter.letter)) lastBreak = lastWord = {i + 1, width};
        }
        pen = end;
    }
    return {i, width};
}
} // namespace

std::vector<TextLayout::Line> TextLayout::Break(float size, float width, bool wrap) const {
    const float room = wrap ? width : std::numeric_limits<float>::infinity();
    std::vector<Line> lines;
    std::size_t from = 0;
    do {
        const BrokenLine line = BreakLine(_letters, from, size, room);
        float largest = 0;
        for (std::size_t i = from; i < line.to; ++i) largest = std::max(largest, _letters[i].size);
        if (largest == 0) largest = line.to < _letters.size() ? _letters[line.to].size : 1;
        const float ascent = Font::Ascent() * largest * size, descent = Font::Descent() * largest * size;
        lines.push_back({from, line.to, line.width, ascent, descent});

        from = line.to;
        if (from < _letters.size() && _letters[from].letter == LineEnd && ++from == _letters.size())
            lines.push_back({from, from, 0, ascent, descent}); // a line feed at the end begins an empty line
    } while (from < _letters.size());
    return lines;
}

float TextLayout::Height(const std::vector<Line>& lines, float spacing) const {
    float height = 0;
    for (std::size_t i = 0; i < lines.size(); ++i)
        height += (lines[i].ascent + lines[i].descent) * (i ? spacing : 1);
    return height;
}

void TextLayout::Fit(const TextStyle& style, const Rect& box) {
    _fontSize = style.size;
    if (style.minSize <= 0 || style.minSize >= style.size) return;
    bool mayCut = false;
    const auto fits = [&](float size) {
        const std::vector<Line> lines = Break(size, box.width, style.wrap);
        if (Height(lines, style.lineSpacing) > box.height + 0.01f) return false;
        for (const Line& line : lines) {
            if (line.width > box.width + 0.01f) return false;
            // Prefers a smaller font to a word that is cut in two.
            if (CutsWord(_letters, line.from, line.to) && !mayCut) return false;
        }
        return true;
    };
    if (fits(style.size)) return;
    mayCut = !fits(style.minSize); // cuts words if the smallest font doesn't help either
    if (mayCut && fits(style.size)) return;
    float low = style.minSize, high = style.size;
    for (int i = 0; i < 7; ++i) {
        const float middle = (low + high) / 2;
        (fits(middle) ? low : high) = middle;
    }
    _fontSize = low;
}

bool TextLayout::RunsLeft(const Line& line) const {
    bool runsLeft = false;
    for (std::size_t i = line.from; i < line.to; ++i) {
        if (IsBlank(_letters[i])) continue;
        if (_letters[i].level == 0) return false;
        runsLeft = true;
    }
    return runsLeft;
}

void TextLayout::Place(const std::vector<Line>& lines, const TextStyle& style, const Rect& box) {
    Font& font = Font::Main();
    const float height = Height(lines, style.lineSpacing);
    float y = box.Top();
    if (style.verticalAlign == VerticalAlign::Middle) y = box.Center().y + height / 2;
    if (style.verticalAlign == VerticalAlign::Bottom) y = box.y + height;
    _size = {0, height};
    _lineCount = static_cast<int>(lines.size());
    for (const Line& line : lines) _size.x = std::max(_size.x, line.width);
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const Line& line = lines[i];
        y -= line.ascent + (i ? (style.lineSpacing - 1) * (line.ascent + line.descent) : 0);
        float x = box.x;
        if (style.align == TextAlign::Center) x = box.Center().x - line.width / 2;
        if (style.align == TextAlign::Right) x = box.Right() - line.width;
        std::vector<std::size_t> order; // letters from left to right; empty if the text isn't shaped
        if (_isShaped) {
            const bool runsLeft = RunsLeft(line);
            // With TextAlign::Left, lines that run to the left are aligned at their right ends, where they
            // begin. The spaces at their left ends take no room.
            if (runsLeft && style.align == TextAlign::Left)
                x += std::max(std::min(_size.x, box.width) - line.width, 0.f);
            for (std::size_t k = line.to; k > line.from && IsBlank(_letters[k - 1]); --k) {
                TextLetter& space = _letters[k - 1];
                space.level = runsLeft ? 1 : 0;
                if (runsLeft) x -= space.advance * space.size * _fontSize;
            }
            order = WritingSystems::FromTheLeft(_letters, line.from, line.to);
        }
        for (std::size_t n = line.from; n < line.to; ++n) {
            const std::size_t k = _isShaped ? order[n - line.from] : n;
            TextLetter& letter = _letters[k];
            letter.size *= _fontSize;
            letter.line = static_cast<int>(i);
            const Font::Metrics& metrics = font.Measure(letter.sign);
            if (k > line.from) x += letter.kerning * letter.size;
            letter.pen = {x, y};
            letter.visible = !LineBreaks::IsSpace(letter.letter) && !metrics.ink.Empty();
            const float left = x + metrics.ink.x * letter.size,
                        right = left + metrics.ink.width * letter.size;
            const float bottom = y + metrics.ink.y * letter.size,
                        top = bottom + metrics.ink.height * letter.size;
            letter.corners = {Vector2(left, bottom), Vector2(left, top), Vector2(right, top),
                              Vector2(right, bottom)};
            x += metrics.advance * letter.size;
        }
        y -= line.descent;
    }
}

Vector2 TextLayout::Caret(std::size_t letter) const {
    const bool isBehind = letter >= _letters.size();
    const TextLetter& beside = isBehind ? _letters.back() : _letters[letter];
    const bool isOnTheRight = isBehind != (beside.level % 2 != 0);
    const float width = beside.advance * beside.size;
    return beside.pen + Vector2{isOnTheRight ? width : 0, 0};
}

Rect TextLayout::Bounds() const {
    Vector2 low(1e9f, 1e9f), high(-1e9f, -1e9f);
    for (const TextLetter& letter : _letters) {
        if (!letter.visible) continue;
        for (const Vector2& corner : letter.corners) {
            low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
            high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
        }
    }
    return low.x > high.x ? Rect() : Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

void TextLayout::Draw(DrawList& list, const Color& color, const Material& material) const {
    // Draws all shadows first, and then all outlines, so that none covers the letter beside it.
    bool shadow = false, outline = false;
    const auto look = [&](const MaterialLook& one) {
        shadow |= one.shadowColor.a > 0;
        outline |= one.outline > 0;
    };
    look(material.Look());
    for (const TextLetter& letter : _letters)
        if (letter.look) look(*letter.look);
    if (shadow) DrawPass(list, color, material, Pass::Shadow);
    if (outline) DrawPass(list, color, material, Pass::Outline);
    DrawPass(list, color, material, Pass::Face);
}

namespace {
/// Returns the transform that puts a letter's bitmap in its position. If a caller has moved the letter's
/// corners, the bitmap moves, rotates and stretches with them.
Affine SquareOf(const TextLetter& letter, const Font::Glyph& glyph, float unit, const DrawList& list) {
    const Font::Metrics& metrics = Font::Main().Measure(letter.sign);
    const Vector2 ink = letter.pen + Vector2(metrics.ink.x, metrics.ink.y) * letter.size;
    const Vector2 inkSize = metrics.ink.Size() * letter.size;
    const auto& c = letter.corners;
    const bool moved = c[0] != ink || c[2] != ink + inkSize || c[1].x != c[0].x || c[3].y != c[0].y;

    const int width = glyph.bitmap->Width(), height = glyph.bitmap->Height();
    const Vector2 size = Vector2(Vector2Int{width, height}) * unit;
    const Vector2 corner = Vector2(Vector2Int{glyph.left, glyph.top - height}) * unit;
    const Affine square{{size.x, 0}, {0, size.y}, (moved ? letter.pen : list.Snap(letter.pen)) + corner};
    if (!moved || inkSize.x <= 0 || inkSize.y <= 0) return square;
    const Vector2 across = ((c[3] - c[0]) + (c[2] - c[1])) / (2 * inkSize.x);
    const Vector2 up = ((c[1] - c[0]) + (c[2] - c[3])) / (2 * inkSize.y);
    const Vector2 middle = (c[0] + c[1] + c[2] + c[3]) / 4;
    return Affine{across, up, middle} * Affine::Move(-(ink + inkSize / 2)) * square;
}

/// Returns the colours of a letter's four corners. The look's gradient covers the height of a capital letter,
/// so that small and capital letters have the same colour at the same height.
std::array<Color, 4> FaceColors(const TextLetter& letter, const Font::Glyph& glyph, int pixels,
                                const MaterialLook& look, const Color& base) {
    const auto at = [&](int row) {
        const float height =
            static_cast<float>(glyph.top - row) / (CapitalHeight * static_cast<float>(pixels));
        return base * Mix(look.bottom, look.top, std::clamp(height, 0.f, 1.f));
    };
    const Color top = at(0), bottom = at(glyph.bitmap->Height());
    return {bottom * letter.colors[0], top * letter.colors[1], top * letter.colors[2],
            bottom * letter.colors[3]};
}

std::array<Color, 4> PlainColors(const TextLetter& letter, const Color& plain, float alpha) {
    std::array<Color, 4> colors;
    for (std::size_t i = 0; i < colors.size(); ++i)
        colors[i] = plain.WithAlpha(plain.a * alpha * letter.colors[i].a);
    return colors;
}
} // namespace

void TextLayout::DrawPass(DrawList& list, const Color& color, const Material& material, Pass pass) const {
    Font& font = Font::Main();
    const float density = list.Density();
    for (const TextLetter& letter : _letters) {
        if (!letter.visible || !(letter.size * density > 0.5f)) continue;
        const MaterialLook& look = letter.look ? *letter.look : material.Look();
        if (pass == Pass::Shadow && look.shadowColor.a <= 0) continue;
        if (pass == Pass::Outline && look.outline <= 0) continue;

        const int pixels = font.PixelsFor(letter.size * density, letter.size);
        const bool isPainted = font.Measure(letter.sign).isPainted;
        const float bold = letter.bold && !isPainted ? BoldWidening : 0;
        const float widening = pass == Pass::Face ? bold : look.outline + bold;
        const Font::Glyph& glyph = font.Draw(letter.sign, pixels, widening * static_cast<float>(pixels));
        if (!glyph.bitmap) continue;

        Affine square = SquareOf(letter, glyph, letter.size / static_cast<float>(pixels), list);
        if (pass == Pass::Shadow) square.origin += look.shadow * letter.size;
        // A colour or material that was set by a mark replaces the text's own colour.
        Color base = letter.hasColor ? letter.color : letter.look ? Color() : color.WithAlpha(1);
        base = base * material.color * look.color * Color{1, 1, 1, color.a};
        const Color edge = pass == Pass::Shadow    ? look.shadowColor
                           : pass == Pass::Outline ? look.outlineColor
                                                   : Color();
        list.DrawBitmap(*glyph.bitmap, square,
                        pass == Pass::Face && !isPainted ? FaceColors(letter, glyph, pixels, look, base)
                                                         : PlainColors(letter, edge, base.a));
    }
}
