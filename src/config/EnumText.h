#pragma once

#include "engine/core/Kind.h"
#include "engine/data/Unicode.h"

#include <optional>
#include <string_view>

/// The member of an enumeration that a text names, in whatever letters, or by its number. Nothing for any
/// other text.
template <class E>
std::optional<E> ParseEnum(std::string_view text) {
    std::int64_t number = 0;
    if (ParseInteger(text, number)) return static_cast<E>(number);
    const std::string name = ToLower(text);
    for (const EnumName& known : EnumNames<E>::List())
        if (ToLower(known.name) == name) return static_cast<E>(known.value);
    return {};
}
