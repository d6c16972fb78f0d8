#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

struct TextLetter;

/// Prepares texts whose letters don't just stand side by side from left to right, such as Arabic, Hindi and
/// emoji.
class WritingSystems {
public:
    /// Sets each letter's direction (`level`), and what to draw for it (`sign`), which may depend on its
    /// neighbours. Adds, removes and moves no letter.
    static void Shape(std::vector<TextLetter>& letters);
    /// Returns the indices of a line's letters in the order in which they are shown from left to right.
    static std::vector<std::size_t> FromTheLeft(const std::vector<TextLetter>& letters, std::size_t from,
                                                std::size_t to);

    /// True for most letters that show nothing and take no room, such as a direction mark.
    static bool IsUnseen(char32_t letter);

    /// Encloses a text such as a player's name in Unicode's isolate marks if it has letters that run to the
    /// left. The text around it then keeps its direction.
    static std::string Isolated(std::string_view text);
};
