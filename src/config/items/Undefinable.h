#pragma once

#include "engine/core/FieldTable.h"

#include <stdexcept>

/// A value that may be left unsaid. It has no form in JSON: a record that holds one says
/// .As(UndefinableConverter) in its row, and then refuses to be read or written with it.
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
