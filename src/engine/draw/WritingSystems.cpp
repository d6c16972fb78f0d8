/*
 * Runs Unicode's bidirectional algorithm, by FriBidi, over a text's letters and lets the font
 * choose the signs for whole words. Shape first has Turn store a level for the letters of each
 * paragraph, then SetWords splits the words by these levels. FromTheLeft later reads the same
 * levels to find the display order of one line, so it needs letters that have been shaped. The
 * letters themselves stay in reading order throughout. IsUnseen and Isolated need no earlier call.
 */
#include "engine/draw/WritingSystems.h"

#include "engine/data/Unicode.h"
#include "engine/draw/Font.h"
#include "engine/draw/TextLayout.h"

#include <fribidi/fribidi.h>

#include <algorithm>
#include <numeric>
#include <span>

namespace {
// With the first of these marks, the enclosed text takes its direction from its own first letter
// that has one.
constexpr char32_t IsolateBegin = 0x2068, IsolateEnd = 0x2069;

/// True for the letters of Hebrew, Arabic and related scripts, and for most marks that set the direction of a
/// text.
bool MayRunLeft(char32_t letter) {
    // A letter that matches needlessly only costs a run of the algorithm, but one that is missed
    // could leave its paragraph unturned.
    return (letter >= 0x590 && letter < 0x900) || letter == 0x200F || (letter >= 0x202A && letter < 0x202F) ||
           (letter >= 0x2066 && letter < 0x206A) || (letter >= 0xFB1D && letter < 0xFE00) ||
           (letter >= 0xFE70 && letter < 0xFF00) || (letter >= 0x10800 && letter < 0x11000) ||
           (letter >= 0x1E800 && letter < 0x1F000);
}

// A paragraph without letters that may run left keeps the levels and signs it came with, which
// spares most texts the arrays and the calls below.
void Turn(std::span<TextLetter> paragraph) {
    if (std::ranges::none_of(paragraph, MayRunLeft, &TextLetter::letter)) return;
    const auto length = static_cast<FriBidiStrIndex>(paragraph.size());
    std::vector<FriBidiChar> letters(length);
    std::vector<FriBidiCharType> types(length);
    std::vector<FriBidiBracketType> brackets(length);
    std::vector<FriBidiLevel> levels(length);
    std::ranges::transform(paragraph, letters.begin(), &TextLetter::letter);
    fribidi_get_bidi_types(letters.data(), length, types.data());
    fribidi_get_bracket_types(letters.data(), length, types.data(), brackets.data());
    FriBidiParType direction = FRIBIDI_PAR_ON; // the first letter with a direction decides
    // The result is 0 if FriBidi fails. The paragraph then stays as it was.
    if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction,
                                             levels.data()))
        return;
    for (std::size_t i = 0; i < paragraph.size(); ++i) {
        paragraph[i].level = levels[i];
        // Mirrors a bracket in text that runs to the left, so that it still opens towards what it encloses.
        FriBidiChar mirrored = 0;
        // Odd levels run to the left: there, "(" becomes ")". The letter changes along with the
        // sign, because SetWords builds its words from the letters.
        if (levels[i] % 2 && fribidi_get_mirror_char(letters[i], &mirrored))
            paragraph[i].letter = paragraph[i].sign = mirrored;
    }
}

bool IsGap(char32_t letter) {
    return letter == ' ' || letter == '\n';
}

/// Shapes the letters word by word, because Font::Set caches the results for whole words.
void SetWords(std::vector<TextLetter>& letters) {
    std::u32string word;
    for (std::size_t from = 0; from < letters.size();) {
        const bool runsLeft = letters[from].level % 2;
        bool isPlain = true;
        std::size_t to = from;
        // A word ends at a gap or where the direction changes, because the font shapes a word in
        // one direction. Latin letters directly followed by Hebrew ones thus make two words.
        for (; to < letters.size() && !IsGap(letters[to].letter) && (letters[to].level % 2 != 0) == runsLeft;
             ++to)
            isPlain &= IsPlain(letters[to].letter);
        if (!isPlain) {
            word.clear();
            for (std::size_t i = from; i < to; ++i) word += letters[i].letter;
            // Must hold one sign for each letter of the word, since the next line reads it by the
            // letter's index.
            const std::u32string_view shown = Font::Main().Set(word, runsLeft);
            for (std::size_t i = from; i < to; ++i) letters[i].sign = shown[i - from];
        }
        // At a gap, `to` equals `from`, and only the + 1 gets past it. In "ab cd", `from` goes
        // from 0 to 2, then over the space to 3.
        from = std::max(to, from + 1);
    }
}
} // namespace

bool WritingSystems::IsUnseen(char32_t letter) {
    if (IsPlain(letter)) return false;
    const FriBidiCharType type = fribidi_get_bidi_type(letter);
    // The two direction marks are named one by one because their type is that of ordinary letters
    // with a direction.
    return FRIBIDI_IS_EXPLICIT_OR_BN(type) || FRIBIDI_IS_ISOLATE(type) || letter == FRIBIDI_CHAR_LRM ||
           letter == FRIBIDI_CHAR_RLM || (letter >= 0xFE00 && letter < 0xFE10); // variation selectors
}

void WritingSystems::Shape(std::vector<TextLetter>& letters) {
    for (auto from = letters.begin(); from != letters.end();) {
        // Each paragraph finds its own direction, so they are turned separately. The line break
        // itself belongs to none and keeps its level.
        const auto to = std::ranges::find(from, letters.end(), U'\n', &TextLetter::letter);
        Turn({from, to});
        from = to == letters.end() ? to : to + 1;
    }
    SetWords(letters);
}

// Reverses each run of letters at or above a level, from the highest level down to 1. With levels
// 0 1 1 2 2 0, level 2 gives 0 1 2 4 3 5, then level 1 gives 0 3 4 2 1 5: the inner pair, turned
// twice, reads to the right again. `to` is excluded and must not be less than `from`.
std::vector<std::size_t> WritingSystems::FromTheLeft(const std::vector<TextLetter>& letters, std::size_t from,
                                                     std::size_t to) {
    std::vector<std::size_t> order(to - from);
    std::iota(order.begin(), order.end(), from);
    int highest = 0;
    for (const std::size_t i : order) highest = std::max<int>(highest, letters[i].level);
    for (int level = highest; level > 0; --level) {
        const auto isTurned = [&](std::size_t i) { return letters[i].level >= level; };
        for (auto run = order.begin(); run != order.end();) {
            run = std::find_if(run, order.end(), isTurned);
            const auto end = std::find_if_not(run, order.end(), isTurned);
            std::reverse(run, end);
            run = end;
        }
    }
    return order;
}

// An end mark left in the text would close the new isolate too early, so the text's own marks go
// first. They are dropped even if the text is then returned without an isolate.
std::string WritingSystems::Isolated(std::string_view text) {
    std::string kept;
    bool runsLeft = false;
    while (!text.empty()) {
        const char32_t letter = TakeLetter(text);
        const FriBidiCharType type = fribidi_get_bidi_type(letter);
        // Drops marks that begin or end an embedding, an override or an isolate.
        if (FRIBIDI_IS_EXPLICIT(type) || FRIBIDI_IS_ISOLATE(type)) continue;
        runsLeft |= FRIBIDI_IS_RTL(type) != 0;
        AppendLetter(kept, letter);
    }
    if (!runsLeft) return kept;
    std::string isolated;
    AppendLetter(isolated, IsolateBegin);
    isolated += kept;
    AppendLetter(isolated, IsolateEnd);
    return isolated;
}
