#pragma once

#include "engine/core/Geometry.h"

#include <cstdint>

/// Levels write several small numbers of a chip as one, its state or its parameter: a size and a count, the
/// colours of jars, what a machine needs. These take them apart and put them together.
class PackedState {
public:
    /// So many bits from the given one on.
    static constexpr int Bits(int packed, int first, int count) {
        return static_cast<int>(static_cast<std::uint32_t>(packed) >> first & ((1u << count) - 1));
    }
    static constexpr int Byte(int packed, int index) { return Bits(packed, 8 * index, 8); }
    static constexpr int InByte(int value, int index) {
        return static_cast<int>(static_cast<std::uint32_t>(value) << 8 * index);
    }

    /// Of a chip whose size the level chooses: width, height, and how many it holds or wants.
    static constexpr Vector2Int Size(int packed) { return {Byte(packed, 0), Byte(packed, 1)}; }
    static constexpr int Count(int packed) { return Bits(packed, 16, 16); }
    static constexpr int Of(Vector2Int size, int count = 0) {
        return InByte(size.x, 0) | InByte(size.y, 1) | InByte(count, 2);
    }
};
