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

/// The general form of a member's type, such as a number or a list.
enum class Shape : std::uint8_t {
    Flag,
    Integer,
    Real,
    Text,
    Enumeration, ///< an enum, with or without `EnumNames`
    Value,       ///< written as one text, such as a colour or a vector
    Record,
    List,
    Map,
    Optional,  ///< a value or none, such as a std::optional or an owning pointer
    Reference, ///< a Ref to an object or a component
    Property,  ///< a value with a getter, and perhaps a setter
    Custom,    ///< any other type
};

struct EnumName {
    std::int64_t value;
    const char* name;
};

/// A record, with the field table of its real class. `RealRecordOf` finds both from a pointer to a base
/// class.
struct RealRecord {
    void* record = nullptr;
    const FieldTable* fields = nullptr;
};

/// Functions that read, write and copy a value of one C++ type by a void pointer, so that the callers needn't
/// be templates. `kindOf<T>` is the Kind of the type T. Functions that don't fit the type are null.
struct Kind {
    Shape shape = Shape::Custom;
    bool isSigned = true;
    std::uint32_t size = 0;
    void (*assign)(void* to, const void* from) = nullptr;
    void (*reset)(void*) = nullptr; ///< assigns a default-constructed value
    bool (*equal)(const void* a, const void* b) = nullptr;

    // Functions for members of the shapes Flag, Integer and Enumeration:
    std::int64_t (*getInteger)(const void*) = nullptr;
    void (*setInteger)(void*, std::int64_t) = nullptr;
    // Function for members of the shape Enumeration:
    std::span<const EnumName> (*names)() = nullptr;
    // Functions for members of the shape Real:
    double (*getReal)(const void*) = nullptr;
    void (*setReal)(void*, double) = nullptr;
    // Function for members of the shape Text:
    std::string_view (*getText)(const void*) = nullptr;
    // Convert a member of the shape Text or Value from and to text; `print` also takes a Real:
    bool (*parse)(void*, std::string_view) = nullptr;
    std::string (*print)(const void*) = nullptr;

    // Access to the elements of members such as lists and maps:
    const Kind* element = nullptr;
    const Kind* key = nullptr;
    std::size_t (*count)(const void*) = nullptr;
    void* (*at)(void*, std::size_t) = nullptr; ///< the element with this index
    const void* (*keyAt)(const void*, std::size_t) = nullptr;
    void (*clear)(void*) = nullptr;
    void* (*append)(void*) = nullptr;    ///< adds an element, or gives an Optional its value
    void (*removeLast)(void*) = nullptr; ///< null for an Optional
    /// Finds or adds the element of a map that has this key. Null if the text is no valid key.
    void* (*insert)(void*, std::string_view key) = nullptr;
    /// Replaces all elements of a list of integers.
    void (*setIntegers)(void*, std::span<const std::int64_t>) = nullptr;

    // For members whose `shape` is Record, their field table:
    const FieldTable& (*fields)() = nullptr;
    // Functions for owning pointers to records that may be of a derived class:
    RealRecord (*real)(const void*) = nullptr;
    const RecordChoice& (*choice)() = nullptr; ///< the classes that a record in JSON can have
    void (*adopt)(void* member, void* made) = nullptr;

    // Calls `use` with a copy of a Property's value, whose type is `element`. If `store` is true, then passes
    // the copy to the setter.
    void (*visit)(void* record, bool store, void (*use)(void* value, void* context), void* context) = nullptr;

    // Functions that read and write JSON for types that have a `JsonForm`:
    void (*readJson)(JsonReader&, void*) = nullptr;
    void (*writeJson)(JsonWriter&, const void*) = nullptr;

    // Functions for members of the shape Reference:
    const ClassInfo& (*target)() = nullptr;
    Counted* (*getReference)(const void*) = nullptr;
    void (*setReference)(void*, Counted*) = nullptr;
};

/// The names of an enumeration's members. ENUM_NAMES specialises this struct.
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

/// Converts a value type, such as a colour, from and to text. Specialise it with these members:
///
///     static bool Parse(T& value, std::string_view text);
///     static std::string Print(const T& value);
template <class T>
struct TextForm;

/// Reads and writes a type in JSON in a form of its own. Specialise it with these members; `IsNull` may be
/// missing:
///
///     static void Read(JsonReader& from, T& value);
///     static void Write(JsonWriter& to, const T& value);
///     static bool IsNull(const T& value);
template <class T>
struct JsonForm;

/// The address of a record and the field table of its real class, given a pointer to a base class.
template <class T>
RealRecord RealRecordOf(const T* record);

/// True if the number is within the range of the type that `kind` describes.
bool Fits(std::int64_t value, const Kind& kind);
/// Reads the value of an enumeration from a member's name, ignoring case. Names that are joined with "|" are
/// combined by a bitwise or. False if a name is unknown.
bool ParseName(const Kind& kind, std::string_view text, std::int64_t& value);
/// Reads a member from a text, such as a template's attribute. False if the text doesn't fit the member's
/// type.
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
/// True if `new T()` compiles, even if T has no public destructor.
template <class T>
concept CanBeNew = !std::is_abstract_v<T> && requires { new T(); };
/// True for a std::vector, and for a class that can be filled like one.
template <class T>
concept IsList = !std::is_same_v<T, std::string> && requires(T& list) {
    typename T::value_type;
    list.emplace_back();
    list.pop_back();
    list[0];
};
/// True for an `OrderedMap`, and for a class derived from one.
template <class T>
concept IsMap = requires(const T& map) { []<class K, class V>(const OrderedMap<K, V>&) {}(map); };
template <class T>
inline constexpr bool isOwner = isA<T, std::shared_ptr> || isA<T, std::unique_ptr> || isA<T, Keep>;
/// True if two values can be compared with ==. Checks the types of a container's elements, because containers
/// declare == even if their elements have none.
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
        // False if the key's type is too small for the number.
        return static_cast<std::int64_t>(key) == number;
    }
}

template <class T>
constexpr Kind MakeKind();
template <class T>
const FieldTable& PairFields();
} // namespace kinds

template <class T>
inline constexpr Kind kindOf = kinds::MakeKind<T>();

/// Functions that fill in the `Kind` of a type.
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
        // Reserves four elements at once unless they are very large, which saves reallocations.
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
