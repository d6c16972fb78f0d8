/*
 * Feeds 2000 random texts from all over Unicode to a message, a name and an input field, and
 * checks that the letters stay within their lines and their box. Scribbler makes the texts from a
 * fixed seed, and Draw lays each one out, paints it into a bitmap and looks at its visible
 * letters. Names and fields take every fourth text, and fonts are dropped now and then so that
 * they are built anew.
 */
#include "engine/data/Unicode.h"
#include "engine/draw/Font.h"
#include "engine/draw/Painter.h"
#include "engine/ui/InputField.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/Text.h"

#include <random>
#include <span>

namespace {
// Counted in UTF-16 units, so a letter beyond 0xFFFF takes two.
constexpr int LineLetters = 200;

/// Writes what no person would, and what a server takes all the same: a few pieces of one to four letters, in
/// any order and in rows that may fill the line.
class Scribbler {
    using Kind = std::pair<int, int>; ///< from one letter to another

public:
    std::string Write() {
        const std::string pieces[] = {Piece(), Piece(), Piece()};
        std::string text;
        while (Utf16Length(text) < LineLetters) {
            const std::string& piece = pieces[Below(3)];
            // Two times out of three the piece is added once, otherwise 1 to 200 times in a row,
            // which gives the long rows of one mark or joiner.
            for (int times = Below(3) ? 1 : 1 + Below(LineLetters); times > 0; --times) text += piece;
        }
        // The text has at least 200 units here, so a cut after 1 to 200 of them lies within it.
        return text.substr(0, BytesOfUtf16(text, Below(LineLetters) + 1));
    }

private:
    // A row is chosen first and a letter within it second, so a row of a single joiner comes up as
    // often as the one with the whole of Unicode.
    static constexpr Kind Kinds[] = {
        {' ', '~'},         {' ', ' '},         {0xA0, 0x24F},      {0x250, 0x36F}, // the last with accents
        {0x300, 0x36F},     {0x370, 0x58F},     {0x591, 0x5F4},     {0x600, 0x8FF}, // to the left
        {0x900, 0xDFF},     {0x900, 0x97F},     {0xE00, 0xFFF},     {0x1000, 0x1FFF},
        {0x200B, 0x200F},   {0x200D, 0x200D},   {0x2028, 0x202F},   {0x2066, 0x2069}, // joiners, directions
        {0x20D0, 0x20F0},   {0x20E3, 0x20E3},   {0x2600, 0x27BF},   {0x3000, 0x30FF},
        {0x4E00, 0x4EFF},   {0xAC00, 0xACFF},   {0xFB00, 0xFEFF},   {0xFE0F, 0xFE0F},
        {0xFF00, 0xFFFF},   {0x1F1E6, 0x1F1FF}, {0x1F600, 0x1F64F}, {0x1F466, 0x1F469},
        {0x1F3FB, 0x1F3FF}, {0xE0020, 0xE007F}, {0xE000, 0xF8FF},   {0, 0x10FFFF},
    };

    std::string Piece() {
        const Kind kinds[] = {AnyOf(Kinds), AnyOf(Kinds)};
        std::string piece;
        for (int letters = 1 + Below(4); letters > 0; --letters) {
            const auto [first, last] = AnyOf(kinds);
            // Both ends belong to the row, hence the 1. A row of one letter gives Below(1), which
            // is 0, and so that letter.
            AppendLetter(piece, static_cast<char32_t>(first + Below(last - first + 1)));
        }
        return piece;
    }
    // The count must be above zero. Taking the remainder, not a library distribution, keeps the
    // numbers the same everywhere.
    int Below(int count) { return static_cast<int>(_random() % static_cast<unsigned>(count)); }
    Kind AnyOf(std::span<const Kind> kinds) { return kinds[Below(static_cast<int>(kinds.size()))]; }

    // With a fixed seed a failing text comes again in the next run.
    std::mt19937 _random{1};
};

class AnyTextTest : public InterfaceTest {
protected:
    Text* NewText(Vector2 size, const TextStyle& style) {
        Text* text = Box("text", canvas, {}, size)->Add<Text>();
        text->SetStyle(style);
        return text;
    }

    void Draw(Text* text) {
        // Turns y upwards and puts the origin into the middle of the bitmap of 500 by 600.
        _list.Begin(_screen.Width(), _screen.Height(), {{1, 0}, {0, -1}, {250, 300}}, {});
        text->Draw(_list);
        Painter::PaintOnto(_screen, _list);
        for (const TextLetter& letter : text->Letters().Letters()) {
            if (!letter.visible) continue;
            // At size 28 a letter may reach 16.8 below its pen and 36.4 above it. A failed
            // assertion leaves Draw but not the test, so the test's loop asks for HasFatalFailure
            // itself.
            ASSERT_GT(letter.corners[0].y, letter.pen.y - letter.size * 0.6f) << "it covers the next line";
            ASSERT_LT(letter.corners[2].y, letter.pen.y + letter.size * 1.3f) << "it covers the last line";
        }
    }

private:
    DrawList _list;
    Bitmap _screen{500, 600};
};

TEST_F(AnyTextTest, IsMeasuredBrokenIntoLinesAndDrawnWithinThem) {
    constexpr int Texts = 2000;
    Text* const message = NewText({400, 600}, {.size = 28, .align = TextAlign::Left});
    Text* const name = NewText({200, 40}, {.size = 28, .minSize = 14, .wrap = false});
    name->material = Material("white_blue");
    auto* const field = Touchable("field", canvas, {}, {300, 50})->Add<InputField>();
    field->SetParts(NewText({300, 50}, {.wrap = false}), nullptr);
    Scribbler somebody;
    for (int i = 0; i < Texts && !HasFatalFailure(); ++i) {
        const std::string text = somebody.Write();
        SCOPED_TRACE(text);
        message->Set(PlainText(text));
        Draw(message);
        // The box is 400 wide around 0, so pens lie within 200 of the middle; one more allows for
        // rounding.
        for (const TextLetter& letter : message->Letters().Letters())
            if (letter.visible) ASSERT_LT(std::abs(letter.pen.x), 201) << "it begins beside its box";
        if (i % 4 == 0) {
            name->Set(text);
            Draw(name);
            field->Set(text);
            field->Select();
        }
        // Later texts then meet fonts without any letters prepared, and not just in the first
        // round.
        if (i % 250 == 0) Font::DropAll();
    }
}
} // namespace
