#pragma once

#include "engine/core/Kind.h"

/// The layers of a cell; each can hold one chip. COMMON holds the main chip, such as a coloured one that the
/// player swaps. BOTTOM lies below the main chip, and TOP covers it. HIDDEN_BOTTOM lies below all others.
enum class ChipLayer : std::int32_t { UNKNOWN = 0, COMMON = 1, BOTTOM = 2, TOP = 3, HIDDEN_BOTTOM = 4 };
inline constexpr std::size_t ChipLayerCount = 5;
ENUM_NAMES(ChipLayer, ENUM_NAME(UNKNOWN), ENUM_NAME(COMMON), ENUM_NAME(BOTTOM), ENUM_NAME(TOP),
           ENUM_NAME(HIDDEN_BOTTOM));
