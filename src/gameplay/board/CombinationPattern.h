#pragma once

#include "engine/core/Geometry.h"
#include "gameplay/board/Combination.h"

#include <array>
#include <span>
#include <string_view>

/// A shape of equal colours that counts as a match, in all the ways it can lie, and the bomb that it makes.
struct CombinationPattern {
    static constexpr std::size_t MaxCells = 5;

    /// Cells seen from the lower left corner of the shape, row by row from the bottom, each from the left.
    struct Variant {
        std::array<Vector2Int, MaxCells> cells;
        std::size_t count = 0;
    };

    CombinationType Type;
    ChipType Bomb;
    std::array<Variant, 4> Variants;
    std::size_t VariantCount;

    std::span<const Variant> All() const { return {Variants.data(), VariantCount}; }

    /// The biggest first: it takes the chips that it shares with smaller ones.
    static const std::span<const CombinationPattern> ALL;
    static ChipType BombOf(CombinationType type);
};
