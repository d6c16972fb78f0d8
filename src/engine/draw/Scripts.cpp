/*
 * Prepares text for scripts that run from right to left or join their letters. `Shape` handles
 * each line separately: `JoinAndTurn` finds the levels and joined forms with FriBidi, then
 * `MakeSigns` combines letters that form one sign. Neither changes the number of letters, so
 * indices into the text stay valid. `FromTheLeft` later uses the levels to put a range of letters
 * into the order in which they appear on the screen.
 */
#include "engine/draw/Scripts.h"

#include "engine/data/Unicode.h"
#include "engine/draw/Font.h"
#include "engine/draw/TextLayout.h"

#include <fribidi/fribidi.h>

#include <algorithm>
#include <numeric>
#include <span>

namespace {
constexpr char32_t IsolateBegin = 0x2068, IsolateEnd = 0x2069;

/// It steers the letters around it, and shows nothing itself.
bool IsUnseen(char32_t letter) {
    // The marks LRM and RLM have the same types as ordinary letters, so they must be compared by
    // value.
    const FriBidiCharType type = fribidi_get_bidi_type(letter);
    return FRIBIDI_IS_EXPLICIT_OR_BN(type) || FRIBIDI_IS_ISOLATE(type) || letter == FRIBIDI_CHAR_LRM ||
           letter == FRIBIDI_CHAR_RLM;
}

void JoinAndTurn(std::span<TextLetter> paragraph) {
    const auto length = static_cast<FriBidiStrIndex>(paragraph.size());
    std::vector<FriBidiChar> letters(length);
    std::vector<FriBidiCharType> types(length);
    std::vector<FriBidiBracketType> brackets(length);
    std::vector<FriBidiLevel> levels(length);
    std::vector<FriBidiArabicProp> joints(length);
    std::ranges::transform(paragraph, letters.begin(), &TextLetter::letter);
    fribidi_get_bidi_types(letters.data(), length, types.data());
    fribidi_get_bracket_types(letters.data(), length, types.data(), brackets.data());
    FriBidiParType direction = FRIBIDI_PAR_ON; // as its first letter has it
    // The result 0 means failure. The letters then keep their forms and levels.
    if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction,
                                             levels.data()))
        return;
    fribidi_get_joining_types(letters.data(), length, joints.data());
    fribidi_join_arabic(types.data(), length, levels.data(), joints.data());
    // Where this merges lam and alef into one ligature, FriBidi fills the freed place with U+FEFF.
    // So the length stays the same, and `MakeSigns` hides the filler as an unseen letter.
    fribidi_shape(FRIBIDI_FLAGS_DEFAULT | FRIBIDI_FLAGS_ARABIC, levels.data(), length, joints.data(),
                  letters.data());
    for (std::size_t i = 0; i < paragraph.size(); ++i) {
        paragraph[i].letter = letters[i];
        paragraph[i].level = levels[i];
    }
}

void MakeSigns(std::span<TextLetter> paragraph) {
    std::string text;
    for (const TextLetter& letter : paragraph) AppendLetter(text, letter.letter);
    std::string_view rest = text;
    // `letter` must advance by as many entries as `rest` loses letters. For a sign of three
    // letters, the first entry gets the joined sign, and the other two become `Font::Nothing`.
    for (auto letter = paragraph.begin(); !rest.empty();) {
        std::string_view sign = TakeSign(rest);
        letter->letter = IsUnseen(letter->letter) ? Font::Nothing : Font::Main().Joined(sign);
        ++letter;
        // The first `TakeLetter` skips the letter whose entry has just been set.
        for (TakeLetter(sign); !sign.empty(); TakeLetter(sign)) (letter++)->letter = Font::Nothing;
    }
}
} // namespace

void Scripts::Shape(std::vector<TextLetter>& letters) {
    for (auto from = letters.begin(); from != letters.end();) {
        const auto to = std::ranges::find(from, letters.end(), U'\n', &TextLetter::letter);
        if (from != to) {
            JoinAndTurn({from, to});
            MakeSigns({from, to});
        }
        from = to == letters.end() ? to : to + 1;
    }
}

// Reverses each run of letters at or above a level, from the highest level down to 1. With the
// levels 0 1 1 2 2, the order 0 1 2 3 4 becomes 0 1 2 4 3, then 0 3 4 2 1. So a number (level 2)
// within right-to-left text is turned twice and still reads from left to right.
std::vector<std::size_t> Scripts::FromTheLeft(const std::vector<TextLetter>& letters, std::size_t from,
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

std::string Scripts::Isolated(std::string_view text) {
    std::string kept;
    bool runsLeft = false;
    while (!text.empty()) {
        const char32_t letter = TakeLetter(text);
        const FriBidiCharType type = fribidi_get_bidi_type(letter);
        // A closing mark in the text could otherwise end the isolation too early.
        if (FRIBIDI_IS_EXPLICIT(type) || FRIBIDI_IS_ISOLATE(type)) continue; // only its own marks count
        runsLeft |= FRIBIDI_IS_RTL(type) != 0;
        AppendLetter(kept, letter);
    }
    // Text without right-to-left letters gets no marks, but has still lost those it contained.
    if (!runsLeft) return kept;
    std::string isolated;
    AppendLetter(isolated, IsolateBegin);
    isolated += kept;
    AppendLetter(isolated, IsolateEnd);
    return isolated;
}
