#pragma once

#include "engine/core/FieldTable.h"

#include <stdexcept>

/// A value that may be undefined. `UndefinableConverter` throws std::logic_error when such a value is read
/// from JSON or written as JSON.
template <class T>
struct Undefinable {
    bool HasValue = false;
    T Value{};

    static const FieldTable& Fields() {
        using Self = Undefinable;
        static const FieldTable table =
            MakeRecordTable<Self>("Undefinable", nullptr, 0, {FIELD(HasValue), FIELD(Value)});
        return table;
    }
};

inline constexpr Converter UndefinableConverter{
    [](JsonReader&, void*, const Kind&) {
        throw std::logic_error("Not implemented: reading an Undefinable");
    },
    [](JsonWriter&, const void*, const Kind&) {
        throw std::logic_error("Not implemented: writing an Undefinable");
    },
};
