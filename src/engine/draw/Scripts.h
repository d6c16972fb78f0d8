#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

struct TextLetter;

/// What sets Arabic, Hindi, Hebrew, emoji and letters with loose accents apart from letters that simply
/// follow each other.
class Scripts {
public:
    /// Finds out what runs to the left, and what is drawn for each letter beside its neighbours. The number
    /// of letters and their order stay.
    static void Shape(std::vector<TextLetter>& letters);
    /// The letters of a line from left to right.
    static std::vector<std::size_t> FromTheLeft(const std::vector<TextLetter>& letters, std::size_t from,
                                                std::size_t to);

    /// It steers the letters around it, and shows nothing itself.
    static bool IsUnseen(char32_t letter);

    /// Keeps a foreign text that runs to the left from turning round what stands beside it.
    static std::string Isolated(std::string_view text);
};
