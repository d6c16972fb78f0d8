#pragma once

#include "engine/core/Kind.h"

/// Enough for all that only pass kinds of chips on, or read and write them: a new kind doesn't rebuild them.
/// Whoever names a kind includes ChipType.h.
enum class ChipType : std::int32_t;
template <>
struct EnumNames<ChipType> {
    static std::span<const EnumName> List();
};
