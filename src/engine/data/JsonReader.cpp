/*
 * Reads JSON by moving one pointer, `_at`, through the source while the caller asks for one value
 * after another. After BeginMap or BeginList, the caller alternates NextKey or NextElement with
 * reading a value until they return false; `_depth` and `_first` carry the nesting and comma state
 * between these calls. Plain texts are returned as views of the source, and changed ones as views
 * of `_scratch`. Positions for errors are worked out only when something fails.
 */
#include "engine/data/JsonReader.h"

#include "engine/data/Unicode.h"

#include <algorithm>
#include <charconv>
#include <cstring>
#include <utility>

namespace {
/// The greatest depth of nested lists and maps. A deeper text is refused, because the recursive readers could
/// overflow the stack.
constexpr int MaxDepth = 200;

bool IsDigit(const char* at, const char* end) {
    return at != end && *at >= '0' && *at <= '9';
}

constexpr std::uint32_t Unknown = 0xFFFD; ///< U+FFFD replaces invalid bytes

/// The length in bytes of the UTF-8 character at `at`; 0 if the bytes there are invalid.
int CharacterLength(const char* at, const char* end) {
    std::string_view rest(at, end);
    // A genuine U+FFFD takes three bytes in UTF-8, so only an Unknown of one byte means that the
    // byte was invalid.
    const bool isUnknown = TakeLetter(rest) == Unknown;
    const auto length = static_cast<int>(rest.data() - at);
    return isUnknown && length == 1 ? 0 : length;
}

/// True for a control character that JSON only allows as an escape. A tab is accepted as it is.
bool IsControl(char letter) {
    return static_cast<unsigned char>(letter) < 0x20 && letter != '\t';
}

std::string Describe(const std::string& reason, const std::string& place, const std::string& path) {
    return place + (path.empty() ? "" : " (" + path + ")") + ": " + reason;
}
} // namespace

// The base class is built before the members, so Describe reads the three strings before they are
// moved away.
JsonError::JsonError(std::string reason, std::string place, std::string path)
    : std::runtime_error(Describe(reason, place, path))
    , _reason(std::move(reason))
    , _place(std::move(place))
    , _path(std::move(path)) {}

JsonReader::JsonReader(std::string_view text, const JsonOptions& options)
    : _begin(text.data())
    , _end(text.data() + text.size())
    , _at(_begin)
    , _value(_begin)
    , _options(options) {
    // A byte order mark is skipped. `_begin` moves along, so that the first character after it is
    // still column 1.
    if (text.starts_with("\xEF\xBB\xBF")) _at = _value = _begin += 3;
}

/// Finds the line, the column and the path of an error by going through the source again, so that normal
/// reading needn't keep track of them.
struct JsonReader::Trail {
    // One list or map that is open at `at`. `index` counts the commas so far, and `key` is empty
    // until the current key has been closed.
    struct Level {
        bool isMap;
        int index;
        std::string key;
    };

    const char* at;
    std::int64_t line = 1, column = 1;
    std::vector<Level> levels = {};
    /// The first character of the quoted text that `at` is in; null outside of quotes.
    const char* textStart = nullptr;
    // True if the character before was a backslash that starts an escape.
    bool isEscaped = false;
    // True where the next quoted text is a key: after a map's "{" or comma, until the ":".
    bool isKey = false;

    /// Goes on to `stop`. The source is well-formed up to there, because the reader has already read it.
    void GoTo(const char* stop) {
        for (; at < stop; ++at) {
            line += *at == '\n';
            // Bytes of the form 10xxxxxx continue a UTF-8 character and aren't counted, so columns
            // are characters and not bytes.
            column = *at == '\n' ? 1 : column + ((*at & 0xC0) != 0x80);
            textStart ? StepInText() : Step();
        }
    }
    void StepInText() {
        // The exchange stores the state for the next character and tests the one for this
        // character. In \\" the second backslash is escaped and clears the state, so the quote
        // closes the text.
        if (std::exchange(isEscaped, !isEscaped && *at == '\\') || *at != '"') return;
        if (isKey) levels.back().key.assign(textStart, at);
        textStart = nullptr;
    }
    void Step() {
        if (*at == '{' || *at == '[') {
            isKey = *at == '{';
            levels.push_back({isKey, 0, ""});
        } else if (*at == '}' || *at == ']') {
            if (!levels.empty()) levels.pop_back();
            isKey = false;
        } else if (*at == ',' && !levels.empty()) {
            ++levels.back().index;
            // Without this, an error before the next key would be blamed on the member before it.
            levels.back().key.clear();
            isKey = levels.back().isMap;
        } else if (*at == ':') {
            isKey = false;
        } else if (*at == '"') {
            textStart = at + 1;
        }
    }
    std::string Path() const {
        std::string path;
        for (const Level& level : levels) {
            // A map whose key isn't known yet ends the path, so the error belongs to the map
            // itself. For a key "offers", one comma in its list and a key "price", the path is
            // "offers.1.price".
            if (level.isMap && level.key.empty()) break;
            if (!path.empty()) path += '.';
            path += level.isMap ? level.key : std::to_string(level.index);
        }
        return path;
    }
};

void JsonReader::FailAt(const char* at, const std::string& reason) const {
    at = std::min(at, _end);
    // The trail is kept, and a later error goes on from there instead of from the beginning. It
    // can't go backwards, so an earlier position, possible after Return, needs a new one.
    if (!_trail || _trail->at > at) _trail = std::make_shared<Trail>(_begin);
    _trail->GoTo(at);
    std::string place = std::to_string(_trail->line) + ":" + std::to_string(_trail->column);
    if (!_options.file.empty()) place = std::string(_options.file) + ":" + place;
    throw JsonError(reason, place, _trail->Path());
}

void JsonReader::FailExpecting(const char* what) const {
    FailAt(_at, _at == _end ? "the text ends where " + std::string(what) + " was expected"
                            : std::string(what) + " was expected");
}

JsonType JsonReader::Type() {
    SkipSpace();
    // Only white space is consumed, so Type can be called repeatedly. The first character alone
    // decides, and the Read functions check the rest.
    _value = _at;
    if (_at == _end) FailExpecting("a value");
    switch (*_at) {
    case '{':
        return JsonType::Map;
    case '[':
        return JsonType::List;
    case '"':
        return JsonType::Text;
    case 't':
    case 'f':
        return JsonType::Flag;
    case 'n':
        return JsonType::Null;
    default:
        if (*_at != '-' && !IsDigit(_at, _end)) FailExpecting("a value");
        return JsonType::Number;
    }
}

void JsonReader::Enter() {
    // Level 200 is still accepted, and level 201 fails.
    if (++_depth > MaxDepth) FailAt(_at, "nested too deeply");
    ++_at;
    _first = true;
}

// Handles what stands between elements, for lists and maps alike. After a comma it returns true
// without looking for the closing bracket, so "[1,]" fails when the caller reads the value at "]".
bool JsonReader::Next(char close) {
    SkipSpace();
    if (_at != _end && *_at == close) {
        ++_at;
        --_depth;
        // The list or map that ends here was itself a value of the surrounding one, which now
        // needs a comma. In "[[],1]" the empty inner list would otherwise leave `_first` true, and
        // the comma would be refused.
        _first = false;
        return false;
    }
    if (!_first) {
        if (_at == _end || *_at != ',') FailExpecting(close == '}' ? "\",\" or \"}\"" : "\",\" or \"]\"");
        ++_at;
    }
    _first = false;
    return true;
}

void JsonReader::BeginMap() {
    if (Type() != JsonType::Map) FailExpecting("a map");
    Enter();
}

bool JsonReader::NextKey(std::string_view& key) {
    if (!Next('}')) return false;
    SkipSpace();
    if (_at == _end || *_at != '"') FailExpecting("a key");
    // ReadText also sets `_value`, so Fail points at the key until the value is begun.
    key = ReadText();
    SkipSpace();
    if (_at == _end || *_at != ':') FailExpecting("\":\"");
    ++_at;
    return true;
}

void JsonReader::BeginList() {
    if (Type() != JsonType::List) FailExpecting("a list");
    Enter();
}

bool JsonReader::NextElement() {
    return Next(']');
}

// What follows the word isn't checked here. In "nullx" the next step finds the x where a comma, a
// bracket or the end must stand.
void JsonReader::Take(std::string_view word) {
    if (std::string_view(_at, static_cast<std::size_t>(_end - _at)).starts_with(word))
        _at += word.size();
    else
        FailExpecting("a value");
}

void JsonReader::ReadNull() {
    if (Type() != JsonType::Null) FailExpecting("null");
    Take("null");
}

bool JsonReader::ReadFlag() {
    if (Type() != JsonType::Flag) FailExpecting("true or false");
    const bool flag = *_at == 't';
    Take(flag ? "true" : "false");
    return flag;
}

JsonNumber JsonReader::ReadNumber() {
    SkipSpace();
    const char* const start = _value = _at;
    const bool negative = _at != _end && *_at == '-';
    if (negative) ++_at;
    if (!IsDigit(_at, _end)) {
        // Goes back so that the error points at the sign and not behind it.
        _at = start;
        FailExpecting("a number");
    }
    const char* const digits = _at;
    // Many digits can make this wrap around, which is defined for unsigned numbers. The value is
    // used only if the digit counts checked below rule that out.
    std::uint64_t value = 0;
    while (IsDigit(_at, _end)) value = value * 10 + static_cast<std::uint64_t>(*_at++ - '0');
    const auto count = _at - digits;
    // "0" and "0.5" pass, because only the digits before the point are counted.
    if (count > 1 && *digits == '0') FailAt(start, "a number cannot begin with 0");

    JsonNumber number;
    const bool plain = _at == _end || (*_at != '.' && *_at != 'e' && *_at != 'E');
    // A number with up to 18 digits fits into 64 bits. Longer ones are parsed again below.
    if (plain && count <= 18) {
        number.isInteger = true;
        number.integer = negative ? -static_cast<std::int64_t>(value) : static_cast<std::int64_t>(value);
        number.real = static_cast<double>(number.integer);
        // An integer has no negative zero, so "-0" keeps its sign only in `real`.
        if (negative && value == 0) number.real = -0.0;
        number.text = {start, static_cast<std::size_t>(_at - start)};
        return number;
    }
    if (_at != _end && *_at == '.') {
        if (!IsDigit(++_at, _end)) FailExpecting("a digit");
        // Grows tenfold with each digit after the point: "-12.5" gives the value 125 and the unit
        // 10, and 125 / -10 is -12.5.
        double unit = 1;
        for (; IsDigit(_at, _end); unit *= 10) value = value * 10 + static_cast<std::uint64_t>(*_at++ - '0');
        // Numbers with up to 15 digits, and the power of ten that divides them, are exact as doubles, so one
        // division gives the nearest double.
        if (_at - digits <= 16 && (_at == _end || (*_at != 'e' && *_at != 'E'))) {
            // The limit of 16 characters includes the point. Dividing by a negative unit, instead
            // of negating the value, also gives "-0.0" its sign.
            number.real = static_cast<double>(value) / (negative ? -unit : unit);
            number.text = {start, static_cast<std::size_t>(_at - start)};
            return number;
        }
    }
    // Tells apart the two range errors that from_chars reports alike. Without an exponent, or with
    // a negative one, a number with up to 300 digits before the point can't exceed a double's
    // limit of about 1.8e308, so it must be too small, and `real` stays 0.
    bool small = true;
    if (_at != _end && (*_at == 'e' || *_at == 'E')) {
        ++_at;
        small = _at != _end && *_at == '-';
        if (_at != _end && (*_at == '-' || *_at == '+')) ++_at;
        if (!IsDigit(_at, _end)) FailExpecting("a digit");
        while (IsDigit(_at, _end)) ++_at;
    }
    number.text = {start, static_cast<std::size_t>(_at - start)};
    // 9223372036854775807 still fits. One more doesn't, so it is left as a real number.
    if (plain) number.isInteger = std::from_chars(start, _at, number.integer).ec == std::errc();
    // A number that is too small for a double, such as 1e-400, is read as 0.
    if (std::from_chars(start, _at, number.real).ec != std::errc() && !(small && count <= 300))
        FailAt(start, "the number is too big");
    return number;
}

std::string_view JsonReader::ReadText() {
    SkipSpace();
    _value = _at;
    if (_at == _end || *_at != '"') FailExpecting("a text");
    const char* const start = ++_at;
    // The quick way for plain ASCII, which copies nothing. At the first other character, Unescape
    // takes over with `_at` on it, and everything from `start` up to there is unchanged text.
    for (; _at != _end; ++_at) {
        const auto c = static_cast<unsigned char>(*_at);
        if (c == '"') return {start, static_cast<std::size_t>(_at++ - start)};
        if (c == '\\' || c >= 0x80 || c < 0x20) break;
    }
    return Unescape(start);
}

/// Reads a text with escapes or characters beyond ASCII. Invalid UTF-8 is replaced by U+FFFD.
std::string_view JsonReader::Unescape(const char* start) {
    // Reads exactly four hexadecimal digits. With fewer, it returns false and leaves `_at` where
    // it was.
    const auto hex = [&](std::uint32_t& code) {
        if (_end - _at < 4) return false;
        const auto result = std::from_chars(_at, _at + 4, code, 16);
        return result.ptr == _at + 4 ? (_at += 4, true) : false;
    };
    bool copied = false; // false while the text is the same as in the source
    // Must run before `_at` passes the first character that changes, because it takes over
    // everything before it. Later calls do nothing. It overwrites `_scratch`, and so the text of
    // an earlier view into it.
    const auto copy = [&] {
        if (!copied) _scratch.assign(start, _at);
        copied = true;
    };
    while (_at != _end && *_at != '"') {
        // A line break ends the search, so a missing quote is reported at its opening quote
        // instead of swallowing the following lines.
        if (*_at == '\n' || *_at == '\r') break;
        if (*_at != '\\') {
            const int length = IsControl(*_at) ? 0 : CharacterLength(_at, _end);
            if (length == 0) {
                copy();
                AppendLetter(_scratch, Unknown);
            } else if (copied) {
                _scratch.append(_at, static_cast<std::size_t>(length));
            }
            // An invalid byte has length 0 but must still be passed, or the loop would never end.
            _at += std::max(length, 1);
            continue;
        }
        copy();
        const char* const escape = _at++;
        // A backslash at the very end gives '\0', which matches no escape and fails below.
        const char c = _at == _end ? '\0' : *_at++;
        // Both strings run in parallel: "n" has index 5 in `names`, and the line feed has index 5
        // in `meanings`.
        constexpr std::string_view names = "\"\\/bfnrt";
        constexpr std::string_view meanings = "\"\\/\b\f\n\r\t";
        if (const auto i = names.find(c); i != names.npos && c != '\0') {
            _scratch += meanings[i];
            continue;
        }
        std::uint32_t code = 0;
        if (c != 'u' || !hex(code)) FailAt(escape, "unknown escape in a text");
        if (code >= 0xD800 && code < 0xDC00 && _end - _at >= 6 && _at[0] == '\\' && _at[1] == 'u') {
            const char* const second = _at;
            std::uint32_t low = 0;
            _at += 2;
            if (hex(low) && low >= 0xDC00 && low < 0xE000)
                code = 0x10000 + ((code - 0xD800) << 10) + (low - 0xDC00);
            else
                _at = second;
        }
        AppendLetter(_scratch, code);
    }
    if (_at == _end || *_at != '"') FailAt(start - 1, "the text is not closed");
    const char* const close = _at++;
    return copied ? std::string_view(_scratch)
                  : std::string_view(start, static_cast<std::size_t>(close - start));
}

std::string_view JsonReader::ReadRaw() {
    // Called to skip white space, so that the result begins with the value itself.
    Type();
    const char* const start = _at;
    SkipValue();
    return {start, static_cast<std::size_t>(_at - start)};
}

// Uses the normal readers, so a skipped value is checked like any other and can throw. The depth
// limit in Enter bounds the recursion.
void JsonReader::SkipValue() {
    switch (Type()) {
    case JsonType::Null:
        return ReadNull();
    case JsonType::Flag:
        ReadFlag();
        return;
    case JsonType::Number:
        ReadNumber();
        return;
    case JsonType::Text:
        ReadText();
        return;
    case JsonType::List:
        BeginList();
        while (NextElement()) SkipValue();
        return;
    case JsonType::Map:
        BeginMap();
        std::string_view key;
        while (NextKey(key)) SkipValue();
        return;
    }
}

bool JsonReader::ReadIntegers(std::span<const std::int64_t>& values) {
    _integers.clear();
    SkipSpace();
    // Works on a copy of the position. On false, `_at` is still before the list, and the caller
    // can read it element by element, which also reports errors properly.
    const char* at = _at;
    const auto space = [&] {
        while (at != _end && (*at == ' ' || *at == '\n' || *at == '\r' || *at == '\t')) ++at;
    };
    if (at == _end || *at++ != '[') return false;
    space();
    if (at == _end || *at != ']') {
        for (;; ++at) {
            space();
            const bool negative = at != _end && *at == '-';
            if (negative) ++at;
            const char* const digits = at;
            // Up to 18 digits can't overflow. A 19th digit stops the loop and is then found where
            // a comma or bracket must be, so the result is false.
            std::int64_t value = 0;
            while (at - digits < 18 && IsDigit(at, _end)) value = value * 10 + (*at++ - '0');
            const auto count = at - digits;
            if (count == 0 || (count > 1 && *digits == '0')) return false;
            _integers.push_back(negative ? -value : value);
            space();
            if (at == _end || (*at != ',' && *at != ']')) return false;
            if (*at == ']') break;
        }
    }
    _at = at + 1;
    // As in Next, the surrounding list or map now needs a comma. `_depth` stays, because Enter was
    // never called for this list.
    _first = false;
    values = _integers;
    return true;
}

void JsonReader::End() {
    SkipSpace();
    if (_at != _end) FailAt(_at, "there is more text after the value");
}

JsonReader::Mark JsonReader::Here() {
    // Puts the mark on the value itself, so that an error reported for it points there.
    SkipSpace();
    return {_at, _depth, _first};
}

void JsonReader::Return(const Mark& mark) {
    _at = mark.at;
    // Reading may have stopped inside nested lists or maps, so the depth and comma state must go
    // back together with the position.
    _depth = mark.depth;
    _first = mark.first;
}
