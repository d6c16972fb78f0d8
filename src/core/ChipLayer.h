#pragma once

#include "engine/core/Kind.h"

/// The places for chips in one cell. COMMON holds the main chip, the one that is matched, swapped, falls and
/// is refilled; BOTTOM lies under it, TOP covers it, and HIDDEN_BOTTOM is under everything, out of reach of
/// hits.
enum class ChipLayer : std::int32_t { UNKNOWN = 0, COMMON = 1, BOTTOM = 2, TOP = 3, HIDDEN_BOTTOM = 4 };
inline constexpr std::size_t ChipLayerCount = 5;
ENUM_NAMES(ChipLayer, ENUM_NAME(UNKNOWN), ENUM_NAME(COMMON), ENUM_NAME(BOTTOM), ENUM_NAME(TOP),
           ENUM_NAME(HIDDEN_BOTTOM));
