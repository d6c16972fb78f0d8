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

/// How a text stands in its box. Lengths are canvas units.
struct TextStyle {
    float size = 28;
    float minSize = 0; ///< when set, the text shrinks down to this to fit its box, from `size` on
    float lineSpacing = 1;
    TextAlign align = TextAlign::Center;
    VerticalAlign verticalAlign = VerticalAlign::Middle;
    bool wrap = true;
    bool marked =
        true; ///< <size=160%>, <color=NAME>, <material=NAME>, <b>, <br>; false shows them as they are

    bool operator==(const TextStyle&) const = default;
};

/// Makes a piece of foreign text, a player's name, harmless inside a marked-up one: it shows as it is.
std::string PlainText(std::string_view foreign);

/// One letter of a laid out text. The corners (bottom left, top left, top right, bottom right) and the
/// colours, which multiply its own, may be changed afterwards: texts on a curve, running colours.
struct TextLetter {
    char32_t letter = 0;
    char32_t sign = 0;    ///< what is drawn for it; Font::Nothing when it is a part of an earlier one
    bool visible = false; ///< spaces are not
    bool bold = false;
    bool hasColor = false; ///< by a mark, in place of the text's colour
    Color color;
    const MaterialLook* look = nullptr; ///< by a mark, in place of the text's material
    float size = 0;                     ///< in canvas units
    float advance = 0, kerning = 0;     ///< its own room and what is added before it, as shares of the size
    std::int8_t level = 0; ///< odd: it runs to the left; higher ones lie inside a run of the lower
    int line = 0;
    Vector2 pen; ///< where it begins on its base line
    std::array<Vector2, 4> corners;
    std::array<Color, 4> colors;
};

/// A text broken into lines and placed, letter by letter.
class TextLayout {
public:
    /// Lays it out anew inside the box; earlier changes of letters are gone.
    void Build(std::string_view text, const TextStyle& style, const Rect& box);
    /// Builds it when any of these is another than last time; true if so.
    bool Update(const std::string& text, const TextStyle& style, const Rect& box);
    /// What the text would like to have when its lines may be this wide.
    static Vector2 WantedSize(std::string_view text, const TextStyle& style, float width = 1e9f);

    void Draw(DrawList& list, const Color& color, const Material& material) const;

    std::vector<TextLetter>& Letters() { return _letters; }
    const std::vector<TextLetter>& Letters() const { return _letters; }
    /// Where a caret before this letter stands on the base line; behind them all for their number. There must
    /// be letters.
    Vector2 Caret(std::size_t letter) const;
    /// Around all visible letters.
    Rect Bounds() const;
    /// What the lines take, and the size that fitting came to.
    Vector2 Size() const { return _size; }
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

    std::vector<TextLetter> _letters; ///< while lines are broken, `size` is a share of the text's
    Vector2 _size;
    float _fontSize = 0;
    int _lineCount = 0;
    bool _isShaped = false;

    std::string _text;
    TextStyle _style;
    Rect _box;
    bool _built = false;
};
