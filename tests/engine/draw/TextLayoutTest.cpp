/*
 * Checks how text with marks becomes placed letters: reading marks, ordering right-to-left
 * scripts, joining signs, breaking lines, aligning and shrinking. Most tests go through Lay, which
 * builds a layout in a box of 400 x 200 unless told otherwise, and then look at its letters, lines
 * or bounds. Shown gives the letters back in text order and FromTheLeft in the order they are
 * seen. TextLayout::WantedSize measures without a box and often supplies the width that a box or
 * an expectation is derived from.
 */
#include "engine/draw/TextLayout.h"
#include "engine/data/Unicode.h"

#include <gtest/gtest.h>

namespace {
// A negative line stands for the whole text. Invisible letters are included, so a line break from
// a mark shows up as "\n" and the space at a break stays visible to the tests.
std::string Shown(const TextLayout& layout, int line = -1) {
    std::string text;
    for (const TextLetter& letter : layout.Letters())
        if (line < 0 || letter.line == line) AppendLetter(text, letter.letter);
    return text;
}

TextLayout Lay(std::string_view text, const TextStyle& style = {}, const Rect& box = {0, 0, 400, 200}) {
    TextLayout layout;
    layout.Build(text, style, box);
    return layout;
}

TEST(TextLayout, ReadsMarks) {
    struct Case {
        const char *text, *shown;
    };
    // Known marks vanish from the text, even closing ones that nothing opened. An unknown mark, or
    // a known one with a value that cannot be read, stays as plain letters.
    for (const Case& one :
         {Case{"a<b>b</b>c", "abc"}, Case{"1<br>2", "1\n2"},
          Case{"<color=red>a<color=#00ff00>b</color></color>", "ab"},
          Case{"<material=white_red>a</material><material=\"white_red\">b</material>", "ab"},
          Case{"</size></color>", ""},
          Case{"2 < 3 <unknown> <color=nocolour>", "2 < 3 <unknown> <color=nocolour>"},
          Case{"<size=-1%><size=x><size=><", "<size=-1%><size=x><size=><"}})
        EXPECT_EQ(Shown(Lay(one.text)), one.shown);
    EXPECT_EQ(Shown(Lay("<b>as it is</b>", {.marked = false})), "<b>as it is</b>");

    // Percentages count from the style's size, not from the enclosing mark: within 160% of 20 =
    // 32, a mark of 50% gives 10 and not 16. Closing it returns to 32, so the sizes have to be
    // kept as a stack.
    const TextLayout nested = Lay("a<size=160%>b<size=50%>c</size>d</size>e", {.size = 20});
    const float sizes[] = {20, 32, 10, 32, 20};
    for (int i = 0; i < 5; ++i) EXPECT_FLOAT_EQ(nested.Letters()[i].size, sizes[i]);
    const TextLayout looks = Lay("a<color=red>b</color><material=white_red>c</material>");
    EXPECT_FALSE(looks.Letters()[0].hasColor);
    EXPECT_EQ(looks.Letters()[1].color, Color(1, 0, 0));
    EXPECT_EQ(looks.Letters()[2].look->name, "white_red");
}

TEST(TextLayout, ForeignNamesCannotMarkTheTextAroundThem) {
    const std::string name = "</color><size=900%>Bob<br>";
    // The name carries marks that would end our colour and enlarge the rest. PlainText has to turn
    // them into letters, so that the "!" after the name is still red and of size 10.
    const TextLayout layout = Lay("<color=red>" + PlainText(name) + "!</color>", {.size = 10});
    EXPECT_EQ(Shown(layout), name + "!");
    for (const TextLetter& letter : layout.Letters()) {
        EXPECT_EQ(letter.color, Color(1, 0, 0));
        EXPECT_EQ(letter.size, 10);
    }
    EXPECT_EQ(Shown(Lay(PlainText(name), {.marked = false})), name);
}

/// The visible letters of a line as they stand from left to right.
std::string FromTheLeft(const TextLayout& layout, int line = 0) {
    std::vector<TextLetter> letters;
    for (const TextLetter& letter : layout.Letters())
        if (letter.visible && letter.line == line) letters.push_back(letter);
    // The letters come in text order, so sorting by pen position yields what a reader sees. Spaces
    // are not visible and are therefore missing from the expected strings.
    std::ranges::stable_sort(letters, {}, [](const TextLetter& letter) { return letter.pen.x; });
    std::string text;
    for (const TextLetter& letter : letters) AppendLetter(text, letter.letter);
    return text;
}

TEST(TextLayout, HebrewAndArabicRunToTheLeft) {
    struct Case {
        const char *text, *seen;
    };
    for (const Case& one : {
             Case{"דנה", "הנד"}, Case{"Dana דנה 12 x", "Dana12הנדx"}, // a number belongs to what it follows
             Case{"דנה 12 (Bob)", "(Bob)12הנד"}, Case{"سلام", "ملس"}, // two of them make one
         })
        EXPECT_EQ(FromTheLeft(Lay(one.text)), one.seen) << one.text;
    // A bare text that begins with Hebrew runs to the left as a whole, as in the cases above.
    // Passed through PlainText, the name turns only itself, and the sentence around it goes on
    // from left to right.
    EXPECT_EQ(FromTheLeft(Lay(PlainText("דנה") + ": 3 (12)")), "הנד:3(12)") << "in a sentence of ours";

    const std::string names = "אבא דנה נעמי";
    // Just wide enough for the last two names and a space, so the first two names fill one line
    // and the third has to go to the next.
    const Rect box{0, 0, TextLayout::WantedSize("דנה נעמי ", {}).x, 200};
    const TextLayout lines = Lay(names, {.align = TextAlign::Left}, box);
    EXPECT_EQ(FromTheLeft(lines, 0) + "|" + FromTheLeft(lines, 1), "הנדאבא|ימענ");
    // Letter 8 is the first of the third name: two names of three letters and two spaces come
    // before it. Although the style says Left, lines that run to the left start at the right edge.
    EXPECT_NEAR(lines.Letters().front().corners[3].x, lines.Letters()[8].corners[3].x, 3)
        << "both begin on the right";
    for (const TextLetter& letter : lines.Letters())
        if (letter.visible) EXPECT_GE(letter.corners[0].x, -1);
}

TEST(TextLayout, LettersChangeBesideEachOther) {
    const auto width = [](const char* text) { return TextLayout::WantedSize(text, {}).x; };
    EXPECT_LT(width("سسس"), 3 * width("س") * 0.95f) << "joined letters lose their tails";
    EXPECT_LT(width("क्षि"), width("क") + width("ष") + width("ि")) << "a syllable is one sign";
    EXPECT_LT(width("AVAVAV"), 3 * (width("A") + width("V")) - 1) << "they stand closer";
    // The difference between " x" and "x" is the width of a normal space; the narrow one should
    // take 0.6 of it.
    EXPECT_NEAR(width("x\u202F!") - width("x!"), width(" x") * 0.6f - width("x") * 0.6f, 0.5f)
        << "a narrow space";
    // Six code points form two syllables, so four letters stay in the list without being visible.
    // Caret still counts them: the index after the last letter has to land at the end of the text.
    const TextLayout hindi = Lay("हिन्दी", {.align = TextAlign::Left});
    int signs = 0;
    for (const TextLetter& letter : hindi.Letters()) signs += letter.visible;
    EXPECT_EQ(signs, 2);
    EXPECT_FLOAT_EQ(hindi.Caret(0).x, 0);
    EXPECT_FLOAT_EQ(hindi.Caret(hindi.Letters().size()).x, hindi.Size().x);
}

TEST(TextLayout, JapaneseLinesBreakWhereReadersExpectIt) {
    const std::string text = "お店の「飾り」を買うと、レベルがスタートします。ケーキをどうぞ！"
                             "昼〜夜、朝～晩、半額５０％で熱い９０℃、横の角は３０°、あ゛あ‼東–西—南";
    // Changing the width in small steps moves the breaks through the text, so that many different
    // pairs of letters meet at a line end.
    for (float width = 90; width < 600; width += 7)
        for (const TextAlign align : {TextAlign::Left, TextAlign::Center}) {
            const TextLayout layout = Lay(text, {.align = align}, {0, 0, width, 900});
            for (std::size_t i = 1; i < layout.Letters().size(); ++i) {
                const TextLetter &last = layout.Letters()[i - 1], &next = layout.Letters()[i];
                if (last.line == next.line) continue;
                // These signs belong to what stands before them and may not begin a line, just as
                // the opening bracket below may not end one.
                EXPECT_EQ(std::u32string_view(U"、。！」ーっ〜～％℃°゛‼–—").find(next.letter),
                          std::u32string_view::npos);
                EXPECT_NE(last.letter, U'「');
            }
        }
    // The break comes before the whole katakana word instead of somewhere inside it.
    const TextLayout words = Lay("甘いケーキとスプーンの店", {}, {0, 0, 260, 300});
    EXPECT_EQ(Shown(words, 0), "甘いケーキと");
    // A word is rather drawn smaller than cut, and neither a comma nor "o" belongs to the next one.
    const TextLayout whole = Lay("ごほうびをもらえます", {.size = 40, .minSize = 20}, {0, 0, 190, 300});
    EXPECT_EQ(Shown(whole, 0), "ごほうびを");
    EXPECT_EQ(whole.LineCount(), 2);
}

TEST(TextLayout, WhatIsOneSignTakesTheRoomOfOne) {
    const float emoji = TextLayout::WantedSize("😀", {}).x;
    // Each sign consists of several code points. The waving hand after it, itself two code points,
    // shows that joining stops at the right place: together they must be exactly two emoji wide.
    for (const char* sign :
         {"👍🏽", "👨‍👩‍👧", "🇩🇪", "❤️", "1️⃣", "👩🏽‍❤️‍💋‍👨🏿"})
        EXPECT_FLOAT_EQ(TextLayout::WantedSize(std::string(sign) + "👋🏿", {}).x, 2 * emoji) << sign;
    EXPECT_NEAR(TextLayout::WantedSize("e\u0301", {}).x, TextLayout::WantedSize("é", {}).x, 3);
    EXPECT_EQ(TextLayout::WantedSize("\u200B\u200D\u2066\uFE0F", {}).x, 0);
    // Two and a half emoji fit across, so a line takes two and leaves the half empty.
    EXPECT_EQ(Lay("😀😀😀😀", {}, {0, 0, emoji * 2.5f, 200}).LineCount(), 2);
}

TEST(TextLayout, ALetterStaysInItsLineUnderAnyNumberOfAccents) {
    const auto heights = [](const std::string& text) {
        // The box is 200 high and the line is expected around its middle at 100, so ink may reach
        // one line height to either side of that. The width of 3000 keeps the text from wrapping.
        const Rect ink = Lay(text, {.size = 100}, {0, 0, 3000, 200}).Bounds();
        return std::pair(ink.y, ink.Top());
    };
    const Vector2 line = TextLayout::WantedSize("Higher", {.size = 100});
    for (const char* accent :
         {"\u0301", "\u0323", "\u0E47", "\u0E38", "\u0591", "\u0651", "\u0951", "\u20E3"})
        for (const int count : {9, 23, 198}) {
            std::string pile;
            for (int i = 0; i < count; ++i) pile += accent;
            const std::string text = "Hi" + pile + "gher";
            const auto [bottom, top] = heights(text);
            EXPECT_GT(bottom, 100 - line.y) << count << " times " << accent;
            EXPECT_LT(top, 100 + line.y) << count << " times " << accent;
            // Accents that no longer stack may take some room sideways, but little: with 198 of
            // them, 1100 is less than 6 for each at a font size of 100.
            EXPECT_LT(TextLayout::WantedSize(text, {.size = 100}).x, line.x + 1100);
        }
    // What people write stands there whole: the last accent still makes it higher, or deeper.
    for (const auto& [less, more] :
         {std::pair("Ê", "Ê\u0301"), {"ที", "ที่"}, {"क", "के"}, {"ל", "לֵ"}, {"شّ", "شَّ"}})
        EXPECT_NE(heights(less), heights(more)) << more;
}

TEST(TextLayout, BreaksBetweenWordsAndKeepsToItsBox) {
    const Rect box{10, 20, 140, 300};
    const TextLayout layout =
        Lay("some words and averyveryveryverylongone", {.size = 24, .align = TextAlign::Left}, box);
    EXPECT_EQ(Shown(layout, 0), "some words ");
    EXPECT_GE(layout.LineCount(), 4);
    // "Kawa i" would fit with 5 to spare, yet the break comes before the "i": a word of one letter
    // is not left alone at the end of a line.
    const float room = TextLayout::WantedSize("Kawa i", {}).x + 5;
    EXPECT_EQ(Shown(Lay("Kawa i ciasto", {}, {0, 0, room, 300}), 0), "Kawa ");
    for (const TextLetter& letter : layout.Letters()) {
        // The space at a break may hang over the edge of the box; the limits hold for what is
        // seen.
        if (!letter.visible) continue;
        EXPECT_GE(letter.corners[0].x, box.x - 1);
        EXPECT_LE(letter.corners[2].x, box.Right() + 1);
    }
    EXPECT_EQ(Lay("some words and more", {.wrap = false}, box).LineCount(), 1);
    EXPECT_EQ(Lay("").LineCount(), 1);
    // A box without any room still gets its letter.
    EXPECT_EQ(Lay("x", {}, {0, 0, 0, 0}).Letters().size(), 1u);
    EXPECT_EQ(Lay("a\n").LineCount(), 2);
}

TEST(TextLayout, CentredLinesAreOfLikeLength) {
    const std::string text = "one two one two one two";
    const float whole = Lay(text, {.wrap = false}).Size().x;
    // Slightly too narrow for one line. Aligned left, the first line takes as many words as fit
    // and stays longer than 0.75 of the whole; centred, the words are shared out three and three,
    // so both lines stay below 0.6.
    const Rect box{0, 0, whole * 0.95f, 500};
    EXPECT_GT(Lay(text, {.align = TextAlign::Left}, box).Size().x, whole * 0.75f);
    const TextLayout centred = Lay(text, {.align = TextAlign::Center}, box);
    EXPECT_EQ(centred.LineCount(), 2);
    EXPECT_LT(centred.Size().x, whole * 0.6f);
}

TEST(TextLayout, AlignsAndMeasures) {
    const TextStyle plain{.size = 30};
    const Vector2 wanted = TextLayout::WantedSize("Level 12", plain);
    EXPECT_GT(wanted.x, 80);
    EXPECT_FLOAT_EQ(TextLayout::WantedSize("Level 12<br>x", plain).y, wanted.y * 2);
    // A box of exactly the measured size must hold the text without a break, so measuring and
    // building have to agree.
    EXPECT_EQ(Lay("Level 12", plain, {0, 0, wanted.x, wanted.y}).LineCount(), 1);

    // The box reaches from -100 to 100 and from -50 to 50, with y growing upwards, so its lower
    // right corner is at 100, -50. The tolerances below leave room for the space around the ink.
    const Rect box{-100, -50, 200, 100};
    TextStyle style = plain;
    style.align = TextAlign::Right;
    style.verticalAlign = VerticalAlign::Bottom;
    const Rect corner = Lay("Hill", style, box).Bounds();
    EXPECT_NEAR(corner.Right(), 100, 4);
    EXPECT_NEAR(corner.y, -50, 8);
    EXPECT_NEAR(Lay("HH", plain, box).Bounds().Center().x, 0, 1);
}

TEST(TextLayout, ShrinksToFit) {
    // A minSize below size allows shrinking. Text that fits keeps its 60, and text that can never
    // fit stops at 10, even though it then exceeds the box.
    const TextStyle style{.size = 60, .minSize = 10};
    const TextLayout layout = Lay("a sentence that is too long", style, {0, 0, 200, 60});
    EXPECT_LT(layout.FontSize(), 60);
    EXPECT_GT(layout.FontSize(), 15);
    EXPECT_LE(layout.Size().y, 60.1f);
    EXPECT_EQ(Lay("ok", style, {0, 0, 200, 100}).FontSize(), 60);
    EXPECT_EQ(Lay("a sentence that is too long", style, {0, 0, 5, 5}).FontSize(), 10);
}
} // namespace
