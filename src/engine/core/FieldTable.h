#pragma once

#include "engine/Standard.h"
#include "engine/core/Kind.h"
#include "engine/core/TextForms.h"

#include <algorithm>
#include <cstddef>
#include <functional>
#include <typeinfo>
#include <unordered_map>

/// Functions that read and write a member in JSON in a special form. If a function is null, the member has
/// the ordinary form of its `Kind`.
struct Converter {
    void (*read)(JsonReader& from, void* member, const Kind& kind) = nullptr;
    void (*write)(JsonWriter& to, const void* member, const Kind& kind) = nullptr;
};

/// Tells when a member is left out of the JSON that is written.
/// - `WhenNull`: an optional or a pointer without a value, and an empty text, list or map.
/// - `WhenDefault`: as `WhenNull`, and 0 and false, unless the member has another value in
///   `FieldTable::Defaults`.
enum class Omit : std::uint8_t { Never, WhenDefault, WhenNull, Always };

/// Describes one member of a class: its key in JSON or in templates, its offset in the object, and its type.
struct Field {
    const char* key;
    std::uint32_t offset;
    const Kind* kind;
    Omit omit = Omit::Never;
    bool hiddenInLogs = false;
    bool neverRead = false;
    bool isOptional = false;
    const Converter* converter = nullptr;

    void* In(void* record) const { return static_cast<char*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }

    constexpr Field OmitDefault() const { return Leaving(Omit::WhenDefault); }
    constexpr Field OmitNull() const { return Leaving(Omit::WhenNull); }
    constexpr Field ReadOnly() const { return Leaving(Omit::Always); }
    constexpr Field WriteOnly() const { return With(&Field::neverRead); }
    /// Marks a reference that may stay null: `Template::CheckAll` doesn't report a template that leaves it
    /// out.
    constexpr Field Optional() const { return With(&Field::isOptional); }
    /// Marks a member whose value is replaced by null when a record is written for a log.
    constexpr Field HiddenInLogs() const { return With(&Field::hiddenInLogs); }
    constexpr Field As(const Converter& way) const {
        Field field = *this;
        field.converter = &way;
        return field;
    }

private:
    constexpr Field Leaving(Omit when) const {
        Field field = *this;
        field.omit = when;
        return field;
    }
    constexpr Field With(bool Field::* flag) const {
        Field field = *this;
        field.*flag = true;
        return field;
    }
};

/// The rows of one class's field table, without those of its base class.
using FieldRows = std::initializer_list<Field>;

/// Lists the members of one class. Records in JSON and components in templates use this list.
class FieldTable {
public:
    FieldTable(const char* name, const FieldTable* base, std::ptrdiff_t baseOffset, FieldRows own);

    const char* Name() const { return _name; }
    const std::vector<Field>& All() const { return _fields; }
    const Field* Find(std::string_view key) const;
    /// Changes every `Omit::Never` in the table to `Omit::WhenNull`.
    void DropNulls();

    /// Calls `AfterRead()` of a record that has been read from JSON; null if the class has no such method.
    void (*afterRead)(void*) = nullptr;
    /// Constructs a record with default values.
    const void* (*makeDefaults)() = nullptr;
    /// A record with the values that the default constructor sets; null if `makeDefaults` is null.
    const void* Defaults() const;

private:
    const char* _name;
    std::vector<Field> _fields;
    mutable const void* _defaults = nullptr; ///< made once, never destroyed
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
                           FieldRows own) {
    FieldTable table(name, base, baseOffset, own);
    if constexpr (requires(T& record) { record.AfterRead(); })
        table.afterRead = [](void* record) { static_cast<T*>(record)->AfterRead(); };
    if constexpr (requires { T::DropsNulls; })
        if (T::DropsNulls) table.DropNulls();
    if constexpr (kinds::CanBeNew<T>) table.makeDefaults = []() -> const void* { return new T(); };
    return table;
}

/// Registers the field table of a record class. A record that is only known by a pointer to its base class
/// can then be read and written with all members of its real class.
void KnowRecord(const std::type_info& type, const FieldTable& (*fields)());
const FieldTable* RecordFieldsOf(const std::type_info& type);

template <class T>
bool KnowRecord() {
    if constexpr (std::is_polymorphic_v<T>) KnowRecord(typeid(T), &T::Fields);
    return true;
}

template <class T>
RealRecord RealRecordOf(const T* record) {
    return {const_cast<void*>(dynamic_cast<const void*>(record)), RecordFieldsOf(typeid(*record))};
}

/// One of the classes that a record in JSON can have. The text of one of the record's members chooses the
/// class. The base class declares
///
///     static const RecordChoice& Classes();
///
/// and its source lists the classes, the fallback first:
///
///     static const RecordChoice choice{
///         "type", OneOf<Offer, PlainOffer>(), {OneOf<Offer, TeamOffer>("team")}};
struct RecordClass {
    std::string_view type;
    void* (*make)(); ///< constructs a record, and returns it as a pointer to the base class
};
struct RecordChoice {
    const char* key;
    RecordClass otherwise;
    std::vector<RecordClass> classes;
};
template <class Base, class T>
RecordClass OneOf(std::string_view type = {}) {
    return {type, []() -> void* { return static_cast<Base*>(new T()); }};
}

template <class T>
const FieldTable& kinds::PairFields() {
    static const FieldTable table =
        MakeRecordTable<T>("pair", nullptr, 0,
                           {Field{"Item1", offsetof(T, first), &kindOf<typename T::first_type>},
                            Field{"Item2", offsetof(T, second), &kindOf<typename T::second_type>}});
    return table;
}

namespace kinds {
template <class Self, auto Get, auto Set>
constexpr Kind MakeProperty() {
    using T = std::remove_cvref_t<decltype(std::invoke(Get, std::declval<Self&>()))>;
    Kind kind;
    kind.shape = Shape::Property;
    kind.element = &kindOf<T>;
    kind.assign = [](void* to, const void* from) {
        if constexpr (!std::is_null_pointer_v<decltype(Set)>)
            std::invoke(Set, As<Self>(to), std::invoke(Get, *static_cast<Self*>(const_cast<void*>(from))));
    };
    kind.visit = [](void* record, bool store, void (*use)(void*, void*), void* context) {
        Self& self = As<Self>(record);
        T value = std::invoke(Get, self);
        use(&value, context);
        if constexpr (!std::is_null_pointer_v<decltype(Set)>)
            if (store) std::invoke(Set, self, std::move(value));
    };
    return kind;
}
template <class Self, auto Get, auto Set = nullptr>
inline constexpr Kind propertyOf = MakeProperty<Self, Get, Set>();
} // namespace kinds

/// Rows of a field table for a member: `FIELD` uses the member's name as its key, `KEY` uses the given key.
#define FIELD(member) (Field{#member, offsetof(Self, member), &kindOf<decltype(Self::member)>})
#define KEY(key, member) (Field{key, offsetof(Self, member), &kindOf<decltype(Self::member)>})
/// A row of a field table for a value with a getter and a setter.
#define PROPERTY(key, Getter, Setter) (Field{key, 0, &kinds::propertyOf<Self, &Self::Getter, &Self::Setter>})
/// A row of a field table for a getter's value, which is written to JSON, but ignored when JSON is read.
#define COMPUTED(key, Getter) (Field{key, 0, &kinds::propertyOf<Self, &Self::Getter>}.WriteOnly())

/// A record can be read from JSON and written as JSON, by a table of its members. Its class declares
/// RECORD(Name). Its source file lists the members: RECORD_FIELDS(Name, KEY("id", id),
/// FIELD(count).OmitDefault()), or RECORD_FIELDS_FROM(Name, Base, …) to begin with the base's members. The
/// class may also declare:
///     void AfterRead();                          called when the record has been read
///     static constexpr bool DropsNulls = true;   members that are null aren't written
#define RECORD(Type)                                                                                         \
    using Self = Type;                                                                                       \
    static const FieldTable& Fields()
#define RECORD_TABLE(Type, base, baseOffset, ...)                                                            \
    const FieldTable& Type::Fields() {                                                                       \
        static constexpr FieldRows rows = {__VA_ARGS__};                                                     \
        static const FieldTable table = MakeRecordTable<Type>(#Type, base, baseOffset, rows);                \
        return table;                                                                                        \
    }                                                                                                        \
    [[maybe_unused]] static const bool KNOWN = KnowRecord<Type>()
#define RECORD_FIELDS(Type, ...) RECORD_TABLE(Type, nullptr, 0, __VA_ARGS__)
#define RECORD_FIELDS_FROM(Type, BaseType, ...)                                                              \
    RECORD_TABLE(Type, &BaseType::Fields(), (BaseOffset<Type, BaseType>()), __VA_ARGS__)
