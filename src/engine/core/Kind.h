#pragma once

#include "engine/core/Counted.h"

#include <charconv>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

class FieldTable;
class ClassInfo;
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
    Optional,
    Reference, ///< a Ref to an object or a component
    Custom,    ///< read and written by its field's converter only
};

struct EnumName {
    std::int64_t value;
    const char* name;
};

/// How to work with a member of one C++ type without knowing the type. There is one Kind for each type,
/// compiled once, however many classes have members of it. Functions that make no sense for a shape are null.
struct Kind {
    Shape shape = Shape::Custom;
    bool isSigned = true;
    std::uint32_t size = 0;
    void (*assign)(void* to, const void* from) = nullptr;
    bool (*equal)(const void* a, const void* b) = nullptr;

    // Flag, Integer, Enumeration
    std::int64_t (*getInteger)(const void*) = nullptr;
    void (*setInteger)(void*, std::int64_t) = nullptr;
    std::span<const EnumName> (*names)() = nullptr;
    // Real
    double (*getReal)(const void*) = nullptr;
    void (*setReal)(void*, double) = nullptr;
    // Value (and every shape above): one text
    bool (*parse)(void*, std::string_view) = nullptr;
    std::string (*print)(const void*) = nullptr;

    // List, Map, Optional
    const Kind* element = nullptr;
    const Kind* key = nullptr;
    std::size_t (*count)(const void*) = nullptr;
    void* (*at)(void*, std::size_t) = nullptr; ///< the n-th element
    const void* (*keyAt)(const void*, std::size_t) = nullptr;
    void (*clear)(void*) = nullptr;
    void* (*append)(void*) = nullptr; ///< a new element at the end; Optional: gets a value
    void* (*insert)(void*,
                    std::string_view key) = nullptr; ///< Map: the element of this key; null for a bad key

    // Record
    const FieldTable& (*fields)() = nullptr;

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
#define ENUM_NAME(member)                                                                                    \
    { static_cast<std::int64_t>(member), #member }

/// How a small value type is written as one text; specialise it next to the type:
/// static bool Parse(T& value, std::string_view text); static std::string Print(const T& value);
template <class T>
struct TextForm;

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
concept HasTextForm = requires(T& value) {
    TextForm<T>::Parse(value, std::string_view());
};
template <class T>
concept Comparable = requires(const T& a, const T& b) {
    static_cast<bool>(a == b);
};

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
        return true;
    }
}

template <class T>
constexpr Kind MakeKind();
} // namespace kinds

template <class T>
inline constexpr Kind kindOf = kinds::MakeKind<T>();

template <class T>
constexpr Kind kinds::MakeKind() {
    Kind kind;
    kind.size = sizeof(T);
    kind.assign = [](void* to, const void* from) { As<T>(to) = As<T>(from); };
    if constexpr (Comparable<T>)
        kind.equal = [](const void* a, const void* b) { return As<T>(a) == As<T>(b); };

    if constexpr (std::is_same_v<T, bool> || std::is_integral_v<T> || std::is_enum_v<T>) {
        kind.shape = std::is_same_v<T, bool> ? Shape::Flag
                     : std::is_enum_v<T>     ? Shape::Enumeration
                                             : Shape::Integer;
        kind.isSigned = !std::is_unsigned_v<T>;
        kind.getInteger = [](const void* member) { return static_cast<std::int64_t>(As<T>(member)); };
        kind.setInteger = [](void* member, std::int64_t value) { As<T>(member) = static_cast<T>(value); };
        if constexpr (std::is_enum_v<T>) kind.names = &EnumNames<T>::List;
    } else if constexpr (std::is_floating_point_v<T>) {
        kind.shape = Shape::Real;
        kind.getReal = [](const void* member) { return static_cast<double>(As<T>(member)); };
        kind.setReal = [](void* member, double value) { As<T>(member) = static_cast<T>(value); };
        kind.print = [](const void* member) { return PrintReal(As<T>(member)); };
    } else if constexpr (std::is_same_v<T, std::string>) {
        kind.shape = Shape::Text;
        kind.parse = [](void* member, std::string_view text) { return As<T>(member) = text, true; };
        kind.print = [](const void* member) { return As<T>(member); };
    } else if constexpr (HasTextForm<T>) {
        kind.shape = Shape::Value;
        kind.parse = [](void* member, std::string_view text) {
            return TextForm<T>::Parse(As<T>(member), text);
        };
        kind.print = [](const void* member) { return std::string(TextForm<T>::Print(As<T>(member))); };
    } else if constexpr (HasFields<T>) {
        kind.shape = Shape::Record;
        kind.fields = &T::Fields;
    } else if constexpr (isA<T, std::vector>) {
        using E = typename T::value_type;
        static_assert(!std::is_same_v<E, bool>, "Use std::vector<char> for lists of flags");
        kind.shape = Shape::List;
        kind.element = &kindOf<E>;
        kind.count = [](const void* member) { return As<T>(member).size(); };
        kind.at = [](void* member, std::size_t i) -> void* { return &As<T>(member)[i]; };
        kind.clear = [](void* member) { As<T>(member).clear(); };
        kind.append = [](void* member) -> void* { return &As<T>(member).emplace_back(); };
    } else if constexpr (isA<T, std::optional>) {
        using E = typename T::value_type;
        kind.shape = Shape::Optional;
        kind.element = &kindOf<E>;
        kind.count = [](const void* member) -> std::size_t { return As<T>(member).has_value(); };
        kind.at = [](void* member, std::size_t) -> void* { return &*As<T>(member); };
        kind.clear = [](void* member) { As<T>(member).reset(); };
        kind.append = [](void* member) -> void* { return &As<T>(member).emplace(); };
    } else if constexpr (isA<T, OrderedMap>) {
        using K = typename T::Key;
        using V = typename T::Value;
        kind.shape = Shape::Map;
        kind.element = &kindOf<V>;
        kind.key = &kindOf<K>;
        kind.count = [](const void* member) { return As<T>(member).Count(); };
        kind.at = [](void* member, std::size_t i) -> void* { return &As<T>(member).At(i).second; };
        kind.keyAt = [](const void* member, std::size_t i) -> const void* {
            return &As<T>(member).At(i).first;
        };
        kind.clear = [](void* member) { As<T>(member).Clear(); };
        kind.insert = [](void* member, std::string_view text) -> void* {
            K key{};
            return ParseKey(key, text) ? &As<T>(member)[key] : nullptr;
        };
    } else if constexpr (isA<T, Ref>) {
        using Target = std::remove_pointer_t<decltype(std::declval<T>().Get())>;
        kind.shape = Shape::Reference;
        kind.target = &Target::StaticClass;
        kind.getReference = [](const void* member) -> Counted* { return As<T>(member).Get(); };
        kind.setReference = [](void* member, Counted* target) {
            As<T>(member) = static_cast<Target*>(target);
        };
    }
    return kind;
}
