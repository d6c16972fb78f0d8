#pragma once

#include "engine/core/Counted.h"

#include <charconv>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

class FieldTable;
class ClassInfo;
class JsonReader;
class JsonWriter;
struct RecordChoice;
template <class K, class V>
class OrderedMap;

/// What a member is made of, as far as readers, writers and copiers need to tell.
enum class Shape : std::uint8_t {
    Flag,
    Integer,
    Real,
    Text,
    Enumeration, ///< an integer with names
    Value,       ///< anything written as one text: colours, vectors, pictures
    Record,
    List,
    Map,
    Optional,  ///< a value or none: std::optional, and owning pointers (std::shared_ptr, Keep)
    Reference, ///< a Ref to an object or a component
    Property,  ///< reached through a getter and a setter of its record
    Custom,    ///< read and written in a way of its own only
};

struct EnumName {
    std::int64_t value;
    const char* name;
};

/// What an owning pointer really points to, whose class may be derived from the pointer's.
struct RealRecord {
    void* record = nullptr;
    const FieldTable* fields = nullptr;
};

/// How to work with a member of one C++ type without knowing the type. There is one Kind for each type,
/// compiled once, however many classes have members of it. Functions that make no sense for a shape are null.
struct Kind {
    Shape shape = Shape::Custom;
    bool isSigned = true;
    std::uint32_t size = 0;
    void (*assign)(void* to, const void* from) = nullptr;
    void (*reset)(void*) = nullptr; ///< back to what the type's constructor makes
    bool (*equal)(const void* a, const void* b) = nullptr;

    // Flag, Integer, Enumeration
    std::int64_t (*getInteger)(const void*) = nullptr;
    void (*setInteger)(void*, std::int64_t) = nullptr;
    std::span<const EnumName> (*names)() = nullptr;
    // Real
    double (*getReal)(const void*) = nullptr;
    void (*setReal)(void*, double) = nullptr;
    // Text
    std::string_view (*getText)(const void*) = nullptr;
    // Text, Value: one text
    bool (*parse)(void*, std::string_view) = nullptr;
    std::string (*print)(const void*) = nullptr;

    // List, Map, Optional
    const Kind* element = nullptr;
    const Kind* key = nullptr;
    std::size_t (*count)(const void*) = nullptr;
    void* (*at)(void*, std::size_t) = nullptr; ///< the n-th element
    const void* (*keyAt)(const void*, std::size_t) = nullptr;
    void (*clear)(void*) = nullptr;
    void* (*append)(void*) = nullptr;    ///< a new element at the end; Optional: gets a value
    void (*removeLast)(void*) = nullptr; ///< List, Map
    void* (*insert)(void*,
                    std::string_view key) = nullptr; ///< Map: the element of this key; null for a bad key
    void (*setIntegers)(void*,
                        std::span<const std::int64_t>) = nullptr; ///< lists of whole numbers, all at once

    // Record
    const FieldTable& (*fields)() = nullptr;
    // Optional that owns a record of the pointer's class or of a derived one
    RealRecord (*real)(const void*) = nullptr;
    const RecordChoice& (*choice)() = nullptr; ///< the classes to choose from when reading
    void (*adopt)(void* member, void* made) = nullptr;

    // Property: calls `use` with the present value (of the kind `element`), then sets it when `store` is on
    void (*visit)(void* record, bool store, void (*use)(void* value, void* context), void* context) = nullptr;

    // Any shape: the type's own way in JSON
    void (*readJson)(JsonReader&, void*) = nullptr;
    void (*writeJson)(JsonWriter&, const void*) = nullptr;

    // Reference
    const ClassInfo& (*target)() = nullptr;
    Counted* (*getReference)(const void*) = nullptr;
    void (*setReference)(void*, Counted*) = nullptr;
};

/// Names of an enumeration's members; specialise it with ENUM_NAMES next to the enumeration.
template <class E>
struct EnumNames {
    static std::span<const EnumName> List() { return {}; }
};
#define ENUM_NAMES(Type, ...)                                                                                \
    template <>                                                                                              \
    struct EnumNames<Type> {                                                                                 \
        static std::span<const EnumName> List() {                                                            \
            using enum Type;                                                                                 \
            static constexpr EnumName names[] = {__VA_ARGS__};                                               \
            return names;                                                                                    \
        }                                                                                                    \
    }
#define ENUM_NAME(member) {static_cast<std::int64_t>(member), #member}

/// How a small value type is written as one text; specialise it next to the type:
/// static bool Parse(T& value, std::string_view text); static std::string Print(const T& value);
template <class T>
struct TextForm;

/// How a type is written in JSON when nothing else fits; specialise it next to the type:
/// static void Read(JsonReader& from, T& value); static void Write(JsonWriter& to, const T& value);
/// and, if there is such a thing, static bool IsNull(const T& value);
template <class T>
struct JsonForm;

/// The table and the place of a record that is known by a base class only.
template <class T>
RealRecord RealRecordOf(const T* record);

/// Is the number within the range of this kind's type?
bool Fits(std::int64_t value, const Kind& kind);
/// The member of an enumeration by its name, whatever its case; several joined with "|" are added up.
bool ParseName(const Kind& kind, std::string_view text, std::int64_t& value);
/// Sets a flag, number, enumeration, text or value from a text as a person writes it.
bool ParseMember(const Kind& kind, void* member, std::string_view text);

bool ParseInteger(std::string_view text, std::int64_t& value);
bool ParseReal(std::string_view text, double& value);
std::string PrintReal(double value);
std::string PrintReal(float value);

namespace kinds {
template <class T, template <class...> class Of>
inline constexpr bool isA = false;
template <template <class...> class Of, class... Args>
inline constexpr bool isA<Of<Args...>, Of> = true;

template <class T>
concept HasFields = requires {
    { T::Fields() } -> std::same_as<const FieldTable&>;
};
template <class T>
concept HasTextForm = requires(T& value) { TextForm<T>::Parse(value, std::string_view()); };
template <class T>
concept HasJsonForm = requires(JsonReader& from, T& value) { JsonForm<T>::Read(from, value); };
template <class T>
concept HasChoice = requires {
    { T::Classes() } -> std::same_as<const RecordChoice&>;
};
/// Also true for classes that only a Keep may delete.
template <class T>
concept CanBeNew = !std::is_abstract_v<T> && requires { new T(); };
/// A vector, or a class that can be filled like one.
template <class T>
concept IsList = !std::is_same_v<T, std::string> && requires(T& list) {
    typename T::value_type;
    list.emplace_back();
    list.pop_back();
    list[0];
};
/// An OrderedMap, or a class that adds something to one.
template <class T>
concept IsMap = requires(const T& map) { []<class K, class V>(const OrderedMap<K, V>&) {}(map); };
template <class T>
inline constexpr bool isOwner = isA<T, std::shared_ptr> || isA<T, std::unique_ptr> || isA<T, Keep>;
/// Containers claim to be comparable whatever they hold, so their elements are asked.
template <class T>
constexpr bool IsComparable() {
    if constexpr (IsList<T>)
        return IsComparable<typename T::value_type>();
    else if constexpr (isA<T, std::optional>)
        return IsComparable<typename T::value_type>();
    else if constexpr (IsMap<T>)
        return IsComparable<typename T::Value>();
    else if constexpr (isA<T, std::pair>)
        return IsComparable<typename T::first_type>() && IsComparable<typename T::second_type>();
    else
        return requires(const T& a, const T& b) { static_cast<bool>(a == b); };
}

template <class T>
T& As(void* member) {
    return *static_cast<T*>(member);
}
template <class T>
const T& As(const void* member) {
    return *static_cast<const T*>(member);
}

template <class K>
bool ParseKey(K& key, std::string_view text) {
    if constexpr (std::is_same_v<K, std::string>) {
        key = text;
        return true;
    } else {
        std::int64_t number = 0;
        if (!ParseInteger(text, number)) {
            if constexpr (std::is_enum_v<K>)
                for (const auto& [value, name] : EnumNames<K>::List())
                    if (name == text) return key = static_cast<K>(value), true;
            return false;
        }
        key = static_cast<K>(number);
        return static_cast<std::int64_t>(key) == number; // one that is too big would pass for another
    }
}

template <class T>
constexpr Kind MakeKind();
template <class T>
const FieldTable& PairFields();
} // namespace kinds

template <class T>
inline constexpr Kind kindOf = kinds::MakeKind<T>();

/// What is special about each shape.
namespace kinds {
template <class T>
constexpr void DescribeInteger(Kind& kind) {
    kind.shape = std::is_same_v<T, bool> ? Shape::Flag
                 : std::is_enum_v<T>     ? Shape::Enumeration
                                         : Shape::Integer;
    if constexpr (std::is_enum_v<T>)
        kind.isSigned = std::is_signed_v<std::underlying_type_t<T>>;
    else
        kind.isSigned = std::is_signed_v<T>;
    kind.getInteger = [](const void* member) { return static_cast<std::int64_t>(As<T>(member)); };
    kind.setInteger = [](void* member, std::int64_t value) { As<T>(member) = static_cast<T>(value); };
    if constexpr (std::is_enum_v<T>) kind.names = &EnumNames<T>::List;
}

template <class T>
constexpr void DescribeReal(Kind& kind) {
    kind.shape = Shape::Real;
    kind.getReal = [](const void* member) { return static_cast<double>(As<T>(member)); };
    kind.setReal = [](void* member, double value) { As<T>(member) = static_cast<T>(value); };
    kind.print = [](const void* member) { return PrintReal(As<T>(member)); };
}

template <class T>
constexpr void DescribeText(Kind& kind) {
    kind.shape = Shape::Text;
    kind.parse = [](void* member, std::string_view text) { return As<T>(member) = text, true; };
    kind.print = [](const void* member) { return As<T>(member); };
    kind.getText = [](const void* member) -> std::string_view { return As<T>(member); };
}

template <class T>
constexpr void DescribeValue(Kind& kind) {
    kind.shape = Shape::Value;
    kind.parse = [](void* member, std::string_view text) { return TextForm<T>::Parse(As<T>(member), text); };
    kind.print = [](const void* member) { return std::string(TextForm<T>::Print(As<T>(member))); };
}

template <class T>
constexpr void DescribeRecord(Kind& kind) {
    kind.shape = Shape::Record;
    kind.fields = &T::Fields;
}

template <class T>
constexpr void DescribePair(Kind& kind) {
    kind.shape = Shape::Record;
    kind.fields = &PairFields<T>;
}

template <class T>
constexpr void DescribeList(Kind& kind) {
    using E = typename T::value_type;
    static_assert(!std::is_same_v<E, bool>, "Use std::vector<char> for lists of flags");
    kind.shape = Shape::List;
    kind.element = &kindOf<E>;
    kind.count = [](const void* member) { return As<T>(member).size(); };
    kind.at = [](void* member, std::size_t i) -> void* { return &As<T>(member)[i]; };
    kind.clear = [](void* member) { As<T>(member).clear(); };
    kind.append = [](void* member) -> void* {
        // Lists that are read one by one grow often: the first steps are left out.
        if constexpr (isA<T, std::vector>)
            if (As<T>(member).capacity() == 0) As<T>(member).reserve(sizeof(E) < 1000 ? 4 : 1);
        return &As<T>(member).emplace_back();
    };
    kind.removeLast = [](void* member) { As<T>(member).pop_back(); };
    if constexpr (std::is_integral_v<E>)
        kind.setIntegers = [](void* member, std::span<const std::int64_t> values) {
            As<T>(member).assign(values.begin(), values.end());
        };
}

template <class T>
constexpr void DescribeOptional(Kind& kind) {
    using E = typename T::value_type;
    kind.shape = Shape::Optional;
    kind.element = &kindOf<E>;
    kind.count = [](const void* member) -> std::size_t { return As<T>(member).has_value(); };
    kind.at = [](void* member, std::size_t) -> void* { return &*As<T>(member); };
    kind.clear = [](void* member) { As<T>(member).reset(); };
    kind.append = [](void* member) -> void* { return &As<T>(member).emplace(typename T::value_type{}); };
}

template <class T>
constexpr void DescribeOwner(Kind& kind) {
    using E = std::remove_cvref_t<decltype(*std::declval<T&>())>;
    kind.shape = Shape::Optional;
    kind.element = &kindOf<E>;
    kind.count = [](const void* member) -> std::size_t { return As<T>(member) != nullptr; };
    kind.at = [](void* member, std::size_t) -> void* { return const_cast<E*>(&*As<T>(member)); };
    kind.clear = [](void* member) { As<T>(member) = nullptr; };
    if constexpr (CanBeNew<E>)
        kind.append = [](void* member) -> void* {
            if constexpr (isA<T, std::shared_ptr>)
                As<T>(member) = std::make_shared<E>();
            else
                As<T>(member) = T(new E());
            return const_cast<E*>(&*As<T>(member));
        };
    if constexpr (HasFields<E> && std::is_polymorphic_v<E>)
        kind.real = [](const void* member) { return RealRecordOf(&*As<T>(member)); };
    if constexpr (HasChoice<E>) {
        kind.choice = &E::Classes;
        kind.adopt = [](void* member, void* made) { As<T>(member) = T(static_cast<E*>(made)); };
    }
}

template <class T>
constexpr void DescribeMap(Kind& kind) {
    using K = typename T::Key;
    using V = typename T::Value;
    kind.shape = Shape::Map;
    kind.element = &kindOf<V>;
    kind.key = &kindOf<K>;
    kind.count = [](const void* member) { return As<T>(member).Count(); };
    kind.at = [](void* member, std::size_t i) -> void* { return &As<T>(member).At(i).second; };
    kind.keyAt = [](const void* member, std::size_t i) -> const void* { return &As<T>(member).At(i).first; };
    kind.clear = [](void* member) { As<T>(member).Clear(); };
    kind.removeLast = [](void* member) {
        As<T>(member).Remove(K(As<T>(member).At(As<T>(member).Count() - 1).first));
    };
    kind.insert = [](void* member, std::string_view text) -> void* {
        K key{};
        return ParseKey(key, text) ? &As<T>(member)[key] : nullptr;
    };
}

template <class T>
constexpr void DescribeReference(Kind& kind) {
    using Target = std::remove_pointer_t<decltype(std::declval<T>().Get())>;
    kind.shape = Shape::Reference;
    kind.target = &Target::StaticClass;
    kind.getReference = [](const void* member) -> Counted* { return As<T>(member).Get(); };
    kind.setReference = [](void* member, Counted* target) { As<T>(member) = static_cast<Target*>(target); };
}
} // namespace kinds

template <class T>
constexpr Kind kinds::MakeKind() {
    Kind kind;
    kind.size = sizeof(T);
    if constexpr (std::is_copy_assignable_v<T>)
        kind.assign = [](void* to, const void* from) { As<T>(to) = As<T>(from); };
    if constexpr (std::is_default_constructible_v<T> && std::is_move_assignable_v<T>)
        kind.reset = [](void* member) { As<T>(member) = T(); };
    if constexpr (IsComparable<T>())
        kind.equal = [](const void* a, const void* b) { return As<T>(a) == As<T>(b); };

    if constexpr (HasJsonForm<T>) {
        kind.readJson = [](JsonReader& from, void* member) { JsonForm<T>::Read(from, As<T>(member)); };
        kind.writeJson = [](JsonWriter& to, const void* member) { JsonForm<T>::Write(to, As<T>(member)); };
        if constexpr (requires(const T& value) { JsonForm<T>::IsNull(value); })
            kind.count = [](const void* member) -> std::size_t {
                return !JsonForm<T>::IsNull(As<T>(member));
            };
    }

    if constexpr (std::is_same_v<T, bool> || std::is_integral_v<T> || std::is_enum_v<T>)
        DescribeInteger<T>(kind);
    else if constexpr (std::is_floating_point_v<T>)
        DescribeReal<T>(kind);
    else if constexpr (std::is_same_v<T, std::string>)
        DescribeText<T>(kind);
    else if constexpr (HasTextForm<T>)
        DescribeValue<T>(kind);
    else if constexpr (HasFields<T>)
        DescribeRecord<T>(kind);
    else if constexpr (isA<T, std::pair>)
        DescribePair<T>(kind);
    else if constexpr (IsList<T>)
        DescribeList<T>(kind);
    else if constexpr (isA<T, std::optional>)
        DescribeOptional<T>(kind);
    else if constexpr (isOwner<T>)
        DescribeOwner<T>(kind);
    else if constexpr (IsMap<T>)
        DescribeMap<T>(kind);
    else if constexpr (isA<T, Ref>)
        DescribeReference<T>(kind);
    return kind;
}
