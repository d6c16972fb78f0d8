#pragma once

#include "engine/core/Geometry.h"

#include <cstdint>

/// Packs several small numbers into the one that a level stores as a chip's state or parameter, and unpacks
/// them.
class PackedState {
public:
    /// The number in `count` bits, of which `first` is the lowest.
    static constexpr int Bits(int packed, int first, int count) {
        return static_cast<int>(static_cast<std::uint32_t>(packed) >> first & ((1u << count) - 1));
    }
    static constexpr int Byte(int packed, int index) { return Bits(packed, 8 * index, 8); }
    static constexpr int InByte(int value, int index) {
        return static_cast<int>(static_cast<std::uint32_t>(value) << 8 * index);
    }

    /// The width and height of a chip whose size the level chooses. `Count` is a further number beside them,
    /// such as the coins in a cashbox.
    static constexpr Vector2Int Size(int packed) { return {Byte(packed, 0), Byte(packed, 1)}; }
    static constexpr int Count(int packed) { return Bits(packed, 16, 16); }
    static constexpr int Of(Vector2Int size, int count = 0) {
        return InByte(size.x, 0) | InByte(size.y, 1) | InByte(count, 2);
    }
};
