#pragma once

#include <cstddef>
#include <string>
#include <string_view>

/// Rules of languages that can't be stored as texts: plural forms, and upper and lower case.
class WordForms {
public:
    /// The index of a word's form that goes with the number. In Russian, "1 день" has form 0, "2 дня" form 1,
    /// and "5 дней" form 2.
    static std::size_t FormFor(long long number, std::string_view locale);
    /// The number of plural forms in this language, from 1 to 3.
    static std::size_t Forms(std::string_view locale);
    /// Converts the text to upper case as the player's language does it: the Turkish "i" becomes "İ". In all
    /// languages "ß" becomes "ẞ".
    static std::string ToUpper(std::string_view text);
    /// Converts a caption to lower case. German texts stay as they are, because German nouns begin with a
    /// capital.
    static std::string ToLower(std::string_view text);
};
