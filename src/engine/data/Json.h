#pragma once

#include "engine/core/Kind.h"
#include "engine/core/OrderedMap.h"
#include "engine/data/JsonReader.h"
#include "engine/data/JsonWriter.h"

#include <variant>

/// Any JSON value, for data whose shape the game does not know or passes on unread. Maps keep the order of
/// their members. Look-ups never fail: what is not there is null, and null reads as the given default.
class Json {
public:
    using List = std::vector<Json>;
    using Map = OrderedMap<std::string, Json>;

    Json() = default;
    Json(std::nullptr_t) {}
    Json(bool value)
        : _value(value) {}
    template <std::integral T>
        requires(!std::is_same_v<T, bool>)
    Json(T value)
        : _value(static_cast<std::int64_t>(value)) {}
    Json(double value)
        : _value(value) {}
    Json(const char* text)
        : _value(std::string(text)) {}
    Json(std::string_view text)
        : _value(std::string(text)) {}
    Json(std::string text)
        : _value(std::move(text)) {}
    Json(List elements)
        : _value(std::move(elements)) {}
    Json(Map members)
        : _value(std::move(members)) {}

    JsonType Type() const;
    bool IsNull() const { return Type() == JsonType::Null; }
    bool IsText() const { return Type() == JsonType::Text; }
    bool IsList() const { return Type() == JsonType::List; }
    bool IsMap() const { return Type() == JsonType::Map; }
    bool IsInteger() const { return std::holds_alternative<std::int64_t>(_value); }
    explicit operator bool() const { return !IsNull(); }

    /// Numbers are read from their texts too, and texts from numbers and flags.
    bool Flag(bool otherwise = false) const;
    std::int64_t Integer(std::int64_t otherwise = 0) const;
    double Real(double otherwise = 0) const;
    std::string Text(std::string_view otherwise = {}) const;

    /// Elements of a list or members of a map; none for everything else.
    const List& Elements() const;
    const Map& Members() const;
    std::size_t Count() const;
    bool Has(std::string_view key) const { return Members().Has(key); }
    const Json& operator[](std::string_view key) const;
    const Json& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
    template <std::integral I>
    const Json& operator[](I i) const {
        return At(static_cast<std::size_t>(i));
    }
    const Json& At(std::size_t i) const;

    /// For building: a value that is nothing of the kind becomes an empty map or list first.
    Map& MakeMap();
    List& MakeList();
    void Set(std::string key, Json value) { MakeMap()[key] = std::move(value); }
    void Add(Json value) { MakeList().push_back(std::move(value)); }

    bool operator==(const Json& other) const { return _value == other._value; }

    /// Throws a JsonError.
    static Json Parse(std::string_view text, const JsonOptions& options = {});
    /// The same without exceptions: null and an error text for a broken one.
    static Json Parse(std::string_view text, std::string& error);
    static Json Read(JsonReader& from);
    void Write(JsonWriter& to) const;
    std::string Print(JsonStyle style = JsonStyle::Compact) const;

private:
    std::variant<std::monostate, bool, std::int64_t, double, std::string, List, Map> _value;
};

/// A value kept as the very text it came as. Costs nothing to read, and can be read into a record later.
struct RawJson {
    std::string text; ///< empty: null
    bool operator==(const RawJson&) const = default;
};

template <>
struct JsonForm<Json> {
    static void Read(JsonReader& from, Json& value) { value = Json::Read(from); }
    static void Write(JsonWriter& to, const Json& value) { value.Write(to); }
    static bool IsNull(const Json& value) { return value.IsNull(); }
};
template <>
struct JsonForm<RawJson> {
    static void Read(JsonReader& from, RawJson& value) { value.text = from.ReadRaw(); }
    static void Write(JsonWriter& to, const RawJson& value) {
        IsNull(value) ? to.Null() : to.Raw(value.text);
    }
    static bool IsNull(const RawJson& value) { return value.text.empty() || value.text == "null"; }
};
