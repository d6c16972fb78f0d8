#pragma once

#include "engine/core/FieldTable.h"
#include "engine/data/JsonWriter.h"

/// Writes an empty text to JSON as null.
inline constexpr Converter NullWhenEmpty{.write = [](JsonWriter& to, const void* member, const Kind& kind) {
    const std::string_view text = kind.getText(member);
    text.empty() ? to.Null() : to.Text(text);
}};
