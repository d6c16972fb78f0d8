/*
 * Builds a JSON text in one string, from front to back. Keys and values first pass through
 * BeginValue, which adds the comma and line break due before them, so callers give only the order
 * of the values. The depth, the mark for the first item in a bracket and the mark for a key just
 * written carry the state between calls. Callers have to close each bracket they open and write
 * one value after each key.
 */
#include "engine/data/JsonWriter.h"

#include "engine/core/Kind.h"

void JsonWriter::NewLine() {
    if (!_indented) return;
    _text += '\n';
    _text.append(static_cast<std::size_t>(_depth) * 2, ' ');
}

void JsonWriter::BeginValue() {
    if (_afterKey) {
        _afterKey = false;
        return;
    }
    // A value outside all brackets gets neither a comma nor a line break.
    if (_depth == 0) return;
    if (!_first) _text += ',';
    _first = false;
    NewLine();
}

void JsonWriter::Open(char bracket) {
    BeginValue();
    _text += bracket;
    ++_depth;
    _first = true;
}

void JsonWriter::Close(char bracket) {
    --_depth;
    // An empty map or list closes on the same line, as "{}".
    if (!_first) NewLine();
    _text += bracket;
    _first = false;
}

void JsonWriter::Key(std::string_view key) {
    BeginValue();
    Quote(key);
    _text += _indented ? ": " : ":";
    _afterKey = true;
}

void JsonWriter::Raw(std::string_view json) {
    BeginValue();
    _text += json;
}

template <class T>
void JsonWriter::Whole(T value) {
    // The longest 64-bit numbers have 20 characters, so to_chars can't run out of space here. It
    // writes no terminating zero, hence the length from `end`.
    char digits[24];
    const char* const end = std::to_chars(digits, digits + sizeof digits, value).ptr;
    Raw({digits, static_cast<std::size_t>(end - digits)});
}

void JsonWriter::Integer(std::int64_t value) {
    Whole(value);
}
void JsonWriter::Unsigned(std::uint64_t value) {
    Whole(value);
}

void JsonWriter::Number(std::string text) {
    const char last = text.back();
    // JSON has no number for infinity and NaN, so they are written as texts ("inf", "nan"), which can be read
    // back as numbers.
    if (last == 'f' || last == 'n') return Text(text);
    // Writes "2.0" instead of "2", so that the number isn't read back as an integer.
    if (text.find_first_of(".e") == text.npos) text += ".0";
    Raw(text);
}

void JsonWriter::Real(double value) {
    Number(PrintReal(value));
}
void JsonWriter::Real(float value) {
    Number(PrintReal(value));
}

void JsonWriter::Text(std::string_view text) {
    BeginValue();
    Quote(text);
}

void JsonWriter::Quote(std::string_view text) {
    constexpr std::string_view names = "btn?fr"; // the letters of the escapes from \b (8) to \r (13)
    constexpr char hex[] = "0123456789abcdef";
    _text += '"';
    std::size_t done = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // Unsigned, because UTF-8 bytes from 0x80 up could otherwise be negative and be taken for
        // control characters.
        const auto c = static_cast<unsigned char>(text[i]);
        if (c >= 0x20 && c != '"' && c != '\\') continue;
        _text.append(text, done, i - done);
        done = i + 1;
        _text += '\\';
        if (c >= 0x20)
            _text += static_cast<char>(c);
        else if (c >= '\b' && c <= '\r' && c != '\v')
            _text += names[c - '\b'];
        else
            _text.append({'u', '0', '0', hex[c >> 4], hex[c & 15]});
    }
    _text.append(text, done);
    _text += '"';
}
