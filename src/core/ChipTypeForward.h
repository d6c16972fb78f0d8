#pragma once

#include "engine/core/Kind.h"

/// Declares the kinds of chips without their names. Headers that don't name a kind can include this file in
/// place of `ChipType.h`, so that they needn't be compiled again when a kind is added.
enum class ChipType : std::int32_t;
template <>
struct EnumNames<ChipType> {
    static std::span<const EnumName> List();
};
