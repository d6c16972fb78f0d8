#pragma once

#include <cstddef>
#include <string>
#include <string_view>

/// What no text can say by itself about its language. Dates, units and signs are texts like all others.
class LanguageRules {
public:
    /// Which of a word's forms stands beside a number, from 0 on: "1 день, 2 дня, 5 дней".
    static std::size_t FormFor(long long number, std::string_view locale);
    /// How many forms there are.
    static std::size_t Forms(std::string_view locale);
    /// In the player's language: the Turkish "i" keeps its dot, and "ß" has a capital.
    static std::string ToUpper(std::string_view text);
    /// For a caption. German keeps its capitals: every noun has one, and "gute helfer" is a mistake there.
    static std::string ToLower(std::string_view text);
};
