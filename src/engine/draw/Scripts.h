#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

struct TextLetter;

/// What sets Arabic, Hebrew, emoji and letters with loose accents apart from letters that simply follow each
/// other.
class Scripts {
public:
    /// Joins Arabic letters, makes one of those that are one sign, and finds out what runs to the left. The
    /// number of letters and their order stay: whatever has become a part of another is Font::Nothing.
    static void Shape(std::vector<TextLetter>& letters);
    /// The letters of a line from left to right.
    static std::vector<std::size_t> FromTheLeft(const std::vector<TextLetter>& letters, std::size_t from,
                                                std::size_t to);

    /// Keeps a foreign text that runs to the left from turning round what stands beside it.
    static std::string Isolated(std::string_view text);
};
