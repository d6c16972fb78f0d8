#pragma once

struct TextLetter;

/// Where a line may end: between words, and in scripts without spaces between most letters.
class LineBreaks {
public:
    static bool IsSpace(char32_t letter);
    /// Latin, Greek or Cyrillic.
    static bool IsAlphabetic(char32_t letter);
    /// A line may end after it: "well-known", "Player_1204".
    static bool JoinsWords(char32_t letter);
    static bool MayBreakBetween(const TextLetter& last, const TextLetter& next);
    /// Among those, where a Japanese reader takes a breath.
    static bool BeginsWord(const TextLetter& last, const TextLetter& next);
    static bool CutsWord(const TextLetter& last, const TextLetter& next);
};
