#pragma once

struct TextLetter;

/// Decides where a text may be broken into lines: between words and, in Chinese, Japanese and Korean, between
/// most letters.
class LineBreaks {
public:
    static bool IsSpace(char32_t letter);
    /// True for most Latin, Greek and Cyrillic letters.
    static bool IsAlphabetic(char32_t letter);
    /// True for a hyphen or an underscore, after which a line may end: "well-known", "Player_1204".
    static bool JoinsWords(char32_t letter);
    static bool MayBreakBetween(const TextLetter& last, const TextLetter& next);
    /// True if `next` probably begins a word in a Japanese text. TextLayout prefers to break a line there.
    static bool BeginsWord(const TextLetter& last, const TextLetter& next);
    static bool CutsWord(const TextLetter& last, const TextLetter& next);
};
