/*
 * Keeps a JSON value as a tree and converts it to and from text. Parse lets Read build the tree
 * recursively from a JsonReader, and Print lets Write walk it recursively into a JsonWriter. The
 * look-ups return references to shared empty objects when nothing fits, so they can be chained
 * without checks.
 */
#include "engine/data/Json.h"

#include <cmath>

JsonType Json::Type() const {
    // The order is that of the alternatives in `_value`, as are the case numbers in Write, so all
    // three must change together. Integers and doubles are both numbers.
    constexpr JsonType types[] = {JsonType::Null, JsonType::Flag, JsonType::Number, JsonType::Number,
                                  JsonType::Text, JsonType::List, JsonType::Map};
    return types[_value.index()];
}

bool Json::Flag(bool otherwise) const {
    if (const bool* flag = std::get_if<bool>(&_value)) return *flag;
    if (const auto* text = std::get_if<std::string>(&_value)) {
        if (*text == "true") return true;
        if (*text == "false") return false;
    }
    // A number is true unless it is 0. Null, a list or a map makes Real return `otherwise` as 1 or
    // 0, which turns back into the same flag.
    return Real(otherwise) != 0;
}

std::int64_t Json::Integer(std::int64_t otherwise) const {
    if (const auto* integer = std::get_if<std::int64_t>(&_value)) return *integer;
    if (const bool* flag = std::get_if<bool>(&_value)) return *flag;
    std::int64_t integer = otherwise;
    if (const auto* text = std::get_if<std::string>(&_value); text && ParseInteger(*text, integer))
        return integer;
    // NAN stands for "no number": its comparison below is false, so `otherwise` is returned. The
    // same check keeps out values that would overflow the cast. A fraction is cut off, so 2.9
    // gives 2.
    const double real = Real(NAN);
    return std::abs(real) < 0x1p63 ? static_cast<std::int64_t>(real) : otherwise;
}

double Json::Real(double otherwise) const {
    if (const double* real = std::get_if<double>(&_value)) return *real;
    if (const auto* integer = std::get_if<std::int64_t>(&_value)) return static_cast<double>(*integer);
    if (const bool* flag = std::get_if<bool>(&_value)) return *flag;
    double real = otherwise;
    if (const auto* text = std::get_if<std::string>(&_value)) ParseReal(*text, real);
    return real;
}

std::string Json::Text(std::string_view otherwise) const {
    if (const auto* text = std::get_if<std::string>(&_value)) return *text;
    // A flag or a number gives its JSON text.
    return IsNull() || IsList() || IsMap() ? std::string(otherwise) : Print();
}

const Json::List& Json::Elements() const {
    static const List none;
    const List* elements = std::get_if<List>(&_value);
    return elements ? *elements : none;
}

const Json::Map& Json::Members() const {
    static const Map none;
    const Map* members = std::get_if<Map>(&_value);
    return members ? *members : none;
}

std::size_t Json::Count() const {
    return IsList() ? Elements().size() : Members().Count();
}

namespace {
// Stands in for each missing member or element, so value["a"]["b"] gives null even if "a" is
// missing.
const Json nothing;
} // namespace

const Json& Json::operator[](std::string_view key) const {
    const Json* member = Members().Find(key);
    return member ? *member : nothing;
}

const Json& Json::At(std::size_t i) const {
    // A negative index has become a huge unsigned one in operator[], so it gives null, too.
    return i < Elements().size() ? Elements()[i] : nothing;
}

Json::Map& Json::MakeMap() {
    // The old value is dropped here, and references into it become invalid.
    if (!IsMap()) _value = Map();
    return std::get<Map>(_value);
}

Json::List& Json::MakeList() {
    if (!IsList()) _value = List();
    return std::get<List>(_value);
}

Json Json::Parse(std::string_view text, const JsonOptions& options) {
    JsonReader reader(text, options);
    Json value = Read(reader);
    // Read stops after one value, so without this check "1 2" would be read as 1.
    reader.End();
    return value;
}

Json Json::Parse(std::string_view text, std::string& error) {
    try {
        // On success `error` stays as it was, so a caller that tests it must pass an empty one.
        return Parse(text);
    } catch (const JsonError& broken) {
        error = broken.what();
        return {};
    }
}

Json Json::Read(JsonReader& from) {
    switch (from.Type()) {
    case JsonType::Null:
        return from.ReadNull(), Json();
    case JsonType::Flag:
        return from.ReadFlag();
    case JsonType::Text:
        return from.ReadText();
    case JsonType::Number: {
        const JsonNumber number = from.ReadNumber();
        return number.isInteger ? Json(number.integer) : Json(number.real);
    }
    case JsonType::List: {
        List elements;
        from.BeginList();
        while (from.NextElement()) elements.push_back(Read(from));
        return elements;
    }
    case JsonType::Map:
        break;
    }
    Map members;
    from.BeginMap();
    for (std::string_view key; from.NextKey(key);) {
        // The key is copied before the value is read, because reading a text may overwrite the
        // buffer that the view points to.
        Json& member = members[std::string(key)];
        member = Read(from);
    }
    return members;
}

void Json::Write(JsonWriter& to) const {
    switch (_value.index()) {
    case 0:
        return to.Null();
    case 1:
        return to.Flag(std::get<bool>(_value));
    case 2:
        return to.Integer(std::get<std::int64_t>(_value));
    case 3:
        return to.Real(std::get<double>(_value));
    case 4:
        return to.Text(std::get<std::string>(_value));
    case 5:
        to.BeginList();
        for (const Json& element : Elements()) element.Write(to);
        return to.EndList();
    default:
        to.BeginMap();
        for (const auto& [key, member] : Members()) {
            to.Key(key);
            member.Write(to);
        }
        to.EndMap();
    }
}

std::string Json::Print(JsonStyle style) const {
    JsonWriter writer(style);
    Write(writer);
    return writer.TakeResult();
}
