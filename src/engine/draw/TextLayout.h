#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Kind.h"
#include "engine/draw/Material.h"

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

class DrawList;

enum class TextAlign { Left, Center, Right };
ENUM_NAMES(TextAlign, ENUM_NAME(Left), ENUM_NAME(Center), ENUM_NAME(Right));
enum class VerticalAlign { Top, Middle, Bottom };
ENUM_NAMES(VerticalAlign, ENUM_NAME(Top), ENUM_NAME(Middle), ENUM_NAME(Bottom));

/// How a text is laid out in its box. Sizes are canvas units.
struct TextStyle {
    float size = 28;
    float minSize = 0; ///< if above 0, the text shrinks from `size` down to this to fit its box
    float lineSpacing = 1;
    TextAlign align = TextAlign::Center;
    VerticalAlign verticalAlign = VerticalAlign::Middle;
    bool wrap = true;
    /// True to apply marks such as <size=160%>, <color=NAME>, <material=NAME>, <b> and <br>; false to show
    /// them as text.
    bool marked = true;

    bool operator==(const TextStyle&) const = default;
};

/// Escapes a text from outside, such as a player's name, so that any marks in it are shown as text.
std::string PlainText(std::string_view foreign);

/// One letter of a laid out text. Callers may move its `corners` (bottom left, top left, top right, bottom
/// right), and tint them by `colors`.
struct TextLetter {
    char32_t letter = 0;
    char32_t sign = 0;    ///< what is drawn for the letter; Font::Nothing if it needs no sign of its own
    bool visible = false; ///< false if nothing is drawn, as for a space
    bool bold = false;
    bool hasColor = false; ///< true if a mark has set `color`, which then replaces the text's colour
    Color color;
    /// The look that a <material> mark has set; null to use the look of the text's material.
    const MaterialLook* look = nullptr;
    float size = 0;                 ///< in canvas units
    float advance = 0, kerning = 0; ///< width of the letter, and the distance before it, as shares of `size`
    std::int8_t level = 0;          ///< Unicode's embedding level: odd for letters that run to the left
    int line = 0;
    Vector2 pen; ///< the letter's left end on the base line
    std::array<Vector2, 4> corners;
    std::array<Color, 4> colors;
};

/// Breaks a text into lines, and computes the position of each letter.
class TextLayout {
public:
    /// Lays a text out in a box. Changes that callers have made to letters are lost.
    void Build(std::string_view text, const TextStyle& style, const Rect& box);
    /// Calls Build and returns true, unless the last call had the same text, style and box.
    bool Update(const std::string& text, const TextStyle& style, const Rect& box);
    /// The size that a text needs if its lines may be `width` long.
    static Vector2 WantedSize(std::string_view text, const TextStyle& style, float width = 1e9f);

    void Draw(DrawList& list, const Color& color, const Material& material) const;

    std::vector<TextLetter>& Letters() { return _letters; }
    const std::vector<TextLetter>& Letters() const { return _letters; }
    /// The position of a caret before this letter, on the base line. The number of letters stands for a caret
    /// behind the last one. The text must not be empty.
    Vector2 Caret(std::size_t letter) const;
    /// The box around all visible letters.
    Rect Bounds() const;
    /// The width of the longest line, and the height of all lines together.
    Vector2 Size() const { return _size; }
    /// The font size in canvas units, after the text was shrunk to fit its box.
    float FontSize() const { return _fontSize; }
    int LineCount() const { return _lineCount; }

private:
    struct Line {
        std::size_t from, to;
        float width, ascent, descent;
    };
    std::vector<Line> Break(float size, float width, bool wrap) const;
    void Measure();
    void Fit(const TextStyle& style, const Rect& box);
    float Height(const std::vector<Line>& lines, float spacing) const;
    void Place(const std::vector<Line>& lines, const TextStyle& style, const Rect& box);
    bool RunsLeft(const Line& line) const;
    enum class Pass { Shadow, Outline, Face };
    void DrawPass(DrawList& list, const Color& color, const Material& material, Pass pass) const;

    std::vector<TextLetter> _letters; ///< their `size` is a share of the font size until Place is called
    Vector2 _size;
    float _fontSize = 0;
    int _lineCount = 0;
    bool _isShaped = false;

    std::string _text;
    TextStyle _style;
    Rect _box;
    bool _built = false;
};
