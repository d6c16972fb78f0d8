#pragma once

#include "engine/core/FieldTable.h"

#include <stdexcept>

/// A value that may be undefined. JSON has no form for it: a record must list such a member with
/// `.As(UndefinableConverter)`, which throws std::logic_error when the member is read or written.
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
