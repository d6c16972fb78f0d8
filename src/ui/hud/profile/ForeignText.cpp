/*
 * Makes texts from players fit for the game's own labels. Line cleans and cuts a text, and Show
 * calls it with fewer and fewer letters until the label's box can hold the result. Gild is
 * separate and only changes the label's look.
 */
#include "ui/hud/profile/ForeignText.h"

#include "engine/data/Unicode.h"
#include "engine/ui/Text.h"
#include "foundation/TextColorEvalute.h"
#include "foundation/TextUtils.h"
#include "profile/UserData.h"
#include "profile/UserGoldenName.h"

namespace {
constexpr int MostLetters = 200;

// Control characters, among them tab and line feed, and the Unicode line and paragraph separators.
bool BreaksTheLine(char32_t letter) {
    return letter < U' ' || (letter >= 0x7f && letter < 0xa0) || letter == 0x2028 || letter == 0x2029;
}
} // namespace

// One step of the count takes a whole sign, which may consist of several code points, so the cut
// can't split it.
std::string ForeignText::Line(std::string_view foreign, int letters) {
    std::string line;
    for (; letters > 0 && !foreign.empty(); --letters)
        for (std::string_view sign = TakeSign(foreign); !sign.empty();) {
            const char32_t letter = TakeLetter(sign);
            AppendLetter(line, BreaksTheLine(letter) ? U' ' : letter);
        }
    return PlainText(foreign.empty() ? line : line + "…");
}

void ForeignText::Show(Text* text, std::string_view foreign) {
    TextStyle smallest = text->Style();
    // Measures at the least size if the label can shrink, and otherwise at its fixed size.
    if (smallest.minSize > 0) smallest.size = std::exchange(smallest.minSize, 0);
    const Vector2 box = text->Owner()->Size();
    const auto fits = [&](const std::string& line) {
        const Vector2 wanted = TextLayout::WantedSize(line, smallest, box.x);
        return smallest.wrap ? wanted.y <= box.y : wanted.x <= box.x;
    };
    // The number of bytes is at least the number of letters. Each failed try drops about an
    // eighth, such as 200, 175, 153, and a single letter is set even if it doesn't fit.
    int letters = static_cast<int>(std::min<std::size_t>(foreign.size(), MostLetters));
    while (letters > 1 && !fits(Line(foreign, letters))) letters = letters * 7 / 8;
    text->Set(Line(foreign, letters));
}

void ForeignText::Gild(Text* text, const UserData* user, const Material& usual) {
    const bool isGolden = user && user->GoldenName && user->GoldenName->IsGoldenName();
    const auto* shine = text->Owner()->Get<TextColorEvalute>();
    // A shine that is already being removed doesn't count, so the label gets a new one.
    if (isGolden && !(shine && !shine->Removed())) TextUtils::MakeGoldenShineText(text);
    if (isGolden) return;
    TextUtils::RemoveGoldenShineText(text);
    text->material = usual;
}
