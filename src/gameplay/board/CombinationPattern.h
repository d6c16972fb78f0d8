#pragma once

#include "engine/core/Geometry.h"
#include "gameplay/board/Combination.h"

#include <array>
#include <span>
#include <string_view>

/// A shape that chips of one colour must form to count as a match, and the kind of bomb that the match makes.
/// The shape can have several variants, such as one for each direction.
struct CombinationPattern {
    static constexpr std::size_t MaxCells = 5;

    /// The cells of the shape, relative to its lower left corner, row by row from the bottom.
    struct Variant {
        std::array<Vector2Int, MaxCells> cells;
        std::size_t count = 0;
    };

    CombinationType Type;
    ChipType Bomb;
    std::array<Variant, 4> Variants;
    std::size_t VariantCount;

    std::span<const Variant> All() const { return {Variants.data(), VariantCount}; }

    /// All shapes, the biggest first, because a bigger match takes the chips that it shares with a smaller
    /// one.
    static const std::span<const CombinationPattern> ALL;
    static ChipType BombOf(CombinationType type);
};
