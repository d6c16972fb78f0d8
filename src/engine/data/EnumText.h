#pragma once

#include "engine/core/Kind.h"
#include "engine/data/Unicode.h"

#include <optional>
#include <string>
#include <string_view>

/// The name of a member of an enumeration, or its number when it has none.
template <class E>
std::string EnumText(E value) {
    for (const EnumName& known : EnumNames<E>::List())
        if (known.value == static_cast<std::int64_t>(value)) return known.name;
    return std::to_string(static_cast<std::int64_t>(value));
}

/// The member of an enumeration with this name, in small or capital letters. A number is converted even if no
/// member has it. Nothing for any other text.
template <class E>
std::optional<E> ParseEnum(std::string_view text) {
    std::int64_t number = 0;
    if (ParseInteger(text, number)) return static_cast<E>(number);
    const std::string name = ToLower(text);
    for (const EnumName& known : EnumNames<E>::List())
        if (ToLower(known.name) == name) return static_cast<E>(known.value);
    return {};
}
