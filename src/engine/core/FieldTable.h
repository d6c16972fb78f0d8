#pragma once

#include "engine/core/Kind.h"
#include "engine/core/TextForms.h"

#include <algorithm>
#include <cstddef>
#include <unordered_map>

class JsonReader;
class JsonWriter;

/// Reads and writes one member in a way of its own, in JSON records.
struct Converter {
    bool (*read)(JsonReader& from, void* member) = nullptr;
    void (*write)(JsonWriter& to, const void* member) = nullptr;
};

/// When a member is left out of what is written.
enum class Omit : std::uint8_t { Never, WhenDefault, WhenNull, Always };

/// One member: its key, where it lies, and what it is made of.
struct Field {
    const char* key;
    std::uint32_t offset;
    const Kind* kind;
    Omit omit = Omit::Never;
    bool hiddenInLogs = false;
    const Converter* converter = nullptr;

    void* In(void* record) const { return static_cast<char*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }

    Field OmitDefault() const {
        return With([](Field& f) { f.omit = Omit::WhenDefault; });
    }
    Field OmitNull() const {
        return With([](Field& f) { f.omit = Omit::WhenNull; });
    }
    Field ReadOnly() const {
        return With([](Field& f) { f.omit = Omit::Always; });
    }
    Field HiddenInLogs() const {
        return With([](Field& f) { f.hiddenInLogs = true; });
    }
    Field As(const Converter& way) const {
        Field field = *this;
        field.converter = &way;
        return field;
    }

private:
    template <class F>
    Field With(F change) const {
        Field field = *this;
        change(field);
        return field;
    }
};

/// The members of one class, in one place: records in JSON, components in templates, copies and checks all
/// use it. A table begins with the rows of its base class.
class FieldTable {
public:
    FieldTable(const char* name, const FieldTable* base, std::ptrdiff_t baseOffset, std::vector<Field> own);

    const char* Name() const { return _name; }
    const std::vector<Field>& All() const { return _fields; }
    const Field* Find(std::string_view key) const;

    /// Called after a record was read, if the class has `void AfterRead()`.
    void (*afterRead)(void*) = nullptr;
    /// A record as its constructor leaves it, to tell defaults by.
    const void* (*defaults)() = nullptr;

private:
    const char* _name;
    std::vector<Field> _fields;
    std::unordered_map<std::string_view, std::uint32_t> _byKey;
};

template <class Derived, class Base>
std::ptrdiff_t BaseOffset() {
    alignas(std::max_align_t) static char place[1];
    auto* derived = reinterpret_cast<Derived*>(place);
    return reinterpret_cast<char*>(static_cast<Base*>(derived)) - reinterpret_cast<char*>(derived);
}

template <class T>
FieldTable MakeRecordTable(const char* name, const FieldTable* base, std::ptrdiff_t baseOffset,
                           std::vector<Field> own) {
    FieldTable table(name, base, baseOffset, std::move(own));
    if constexpr (requires(T & record) { record.AfterRead(); })
        table.afterRead = [](void* record) { static_cast<T*>(record)->AfterRead(); };
    if constexpr (std::is_default_constructible_v<T>)
        table.defaults = []() -> const void* {
            static const T fresh{};
            return &fresh;
        };
    return table;
}

/// A row whose key is the member's own name, or a given one.
#define FIELD(member) (Field{#member, offsetof(Self, member), &kindOf<decltype(Self::member)>})
#define KEY(key, member) (Field{key, offsetof(Self, member), &kindOf<decltype(Self::member)>})

/// In a record's class: RECORD(Name). In its source: RECORD_FIELDS(Name, KEY("id", id),
/// FIELD(count).OmitDefault()), or RECORD_FIELDS_FROM(Name, Base, …) to begin with the base's members.
#define RECORD(Type)                                                                                         \
    using Self = Type;                                                                                       \
    static const FieldTable& Fields()
#define RECORD_FIELDS(Type, ...)                                                                             \
    const FieldTable& Type::Fields() {                                                                       \
        static const FieldTable table = MakeRecordTable<Type>(#Type, nullptr, 0, {__VA_ARGS__});             \
        return table;                                                                                        \
    }                                                                                                        \
    static_assert(true)
#define RECORD_FIELDS_FROM(Type, BaseType, ...)                                                              \
    const FieldTable& Type::Fields() {                                                                       \
        static const FieldTable table =                                                                      \
            MakeRecordTable<Type>(#Type, &BaseType::Fields(), BaseOffset<Type, BaseType>(), {__VA_ARGS__});  \
        return table;                                                                                        \
    }                                                                                                        \
    static_assert(true)
