/*
 * Turns small text drawings into the table of match shapes while compiling, and looks up in it
 * which bomb a type of match makes.
 */
#include "gameplay/board/CombinationPattern.h"

#include "core/ChipType.h"

namespace {
/// Reads a shape from a text such as "010 111", with the lowest row first. Each 1 is a cell of the shape.
constexpr CombinationPattern::Variant Read(std::string_view text) {
    // For "010 111" this gives {1, 0}, {0, 1}, {1, 1} and {2, 1}, with a count of 4. A sixth 1
    // would not fit into `cells` and stops the build of the constexpr table.
    CombinationPattern::Variant variant;
    Vector2Int cell;
    for (const char c : text) {
        if (c == ' ') {
            cell = {0, cell.y + 1};
            continue;
        }
        if (c == '1') variant.cells[variant.count++] = cell;
        ++cell.x;
    }
    return variant;
}

template <class... Texts>
constexpr CombinationPattern Pattern(CombinationType type, ChipType bomb, Texts... texts) {
    return {type, bomb, {Read(texts)...}, sizeof...(texts)};
}

// The order decides which match gets shared chips. Note that a column of four makes the horizontal
// bomb, and a row of four the vertical one.
constexpr CombinationPattern patterns[] = {
    Pattern(CombinationType::MATCH5, ChipType::LIGHTBALL, "11111", "1 1 1 1 1"),
    Pattern(CombinationType::TTYPE, ChipType::TNT, "010 010 111", "111 010 010", "100 111 100",
            "001 111 001"),
    Pattern(CombinationType::LTYPE, ChipType::TNT, "100 100 111", "001 001 111", "111 100 100",
            "111 001 001"),
    Pattern(CombinationType::QUAD, ChipType::PROPELLER, "11 11", "010 111 010"),
    Pattern(CombinationType::MATCH4_COL, ChipType::HORIZONTAL_BOMB, "1 1 1 1"),
    Pattern(CombinationType::MATCH4_ROW, ChipType::VERTICAL_BOMB, "1111"),
    Pattern(CombinationType::MATCH3, ChipType::UNDEFINED, "111", "1 1 1"),
};
} // namespace

const std::span<const CombinationPattern> CombinationPattern::ALL = patterns;

ChipType CombinationPattern::BombOf(CombinationType type) {
    for (const CombinationPattern& pattern : patterns)
        if (pattern.Type == type) return pattern.Bomb;
    // Also the answer for blasts of bombs, which have no row here.
    return ChipType::UNDEFINED;
}
