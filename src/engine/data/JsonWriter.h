#pragma once

#include <cstdint>
#include <string>
#include <string_view>

enum class JsonStyle : std::uint8_t { Compact, Indented };

/// Writes a JSON text value by value. Adds commas and escapes by itself.
class JsonWriter {
public:
    explicit JsonWriter(JsonStyle style = JsonStyle::Compact)
        : _indented(style == JsonStyle::Indented) {}

    void BeginMap() { Open('{'); }
    void Key(std::string_view key);
    void EndMap() { Close('}'); }
    void BeginList() { Open('['); }
    void EndList() { Close(']'); }

    void Null() { Raw("null"); }
    void Flag(bool value) { Raw(value ? "true" : "false"); }
    void Integer(std::int64_t value);
    void Unsigned(std::uint64_t value);
    /// Writes a number with as many digits as are needed to read the same number back: "0.1", or "2.0".
    void Real(double value);
    void Real(float value);
    void Text(std::string_view text);
    /// Writes a value that is a JSON text already.
    void Raw(std::string_view json);

    const std::string& Result() const { return _text; }
    std::string TakeResult() { return std::move(_text); }

    /// True to write null for members that are marked as hidden in logs.
    bool forLogs = false;

private:
    void Open(char bracket);
    void Close(char bracket);
    void BeginValue();
    void NewLine();
    void Number(std::string text);
    template <class T>
    void Whole(T value);
    void Quote(std::string_view text);

    std::string _text;
    int _depth = 0;
    bool _indented;
    bool _first = true;
    bool _afterKey = false;
};
