#pragma once

#include "engine/core/Kind.h"
#include "engine/core/OrderedMap.h"
#include "engine/data/JsonReader.h"
#include "engine/data/JsonWriter.h"

#include <variant>

/// Any JSON value. Look-ups never fail: a missing member is null, and reading null gives the caller's default
/// value.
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

    /// Each of these functions converts a value of another type if possible, such as the text "12" or "12%"
    /// to the number 12. Everything else gives `otherwise`.
    bool Flag(bool otherwise = false) const;
    std::int64_t Integer(std::int64_t otherwise = 0) const;
    double Real(double otherwise = 0) const;
    std::string Text(std::string_view otherwise = {}) const;

    /// The elements of a list, or the members of a map. Empty for any other value.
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

    /// Gives the members (or elements) of this value, to be changed. A value that isn't a map (or list)
    /// becomes an empty one first.
    Map& MakeMap();
    List& MakeList();
    void Set(std::string key, Json value) { MakeMap()[key] = std::move(value); }
    void Add(Json value) { MakeList().push_back(std::move(value)); }

    bool operator==(const Json& other) const { return _value == other._value; }

    /// Reads a value from a whole JSON text. Throws a JsonError if the text is broken.
    static Json Parse(std::string_view text, const JsonOptions& options = {});
    /// Reads a value from a whole JSON text, without exceptions: a broken text gives null and a message in
    /// `error`.
    static Json Parse(std::string_view text, std::string& error);
    static Json Read(JsonReader& from);
    void Write(JsonWriter& to) const;
    std::string Print(JsonStyle style = JsonStyle::Compact) const;

private:
    std::variant<std::monostate, bool, std::int64_t, double, std::string, List, Map> _value;
};

/// The unparsed JSON text of a value, from which a record can be read later.
struct RawJson {
    std::string text; ///< an empty text stands for null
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
