#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

enum class JsonType : std::uint8_t { Null, Flag, Number, Text, List, Map };

/// An error for a JSON text that can't be read, or doesn't fit the record that is read from it. `what()` has
/// the position, the path and the reason in one line: "offers.json:12:8 (offers.3.price): a number was
/// expected".
class JsonError : public std::runtime_error {
public:
    JsonError(std::string reason, std::string place, std::string path);

    const std::string& Reason() const { return _reason; }
    /// "file:line:column", or "line:column" if no file was named.
    const std::string& Place() const { return _place; }
    /// Keys and list indices from the root, such as "offers.3.price".
    const std::string& Path() const { return _path; }

private:
    std::string _reason;
    std::string _place;
    std::string _path;
};

struct JsonNumber {
    std::string_view text;
    double real = 0;
    std::int64_t integer = 0;
    bool isInteger = false; ///< true for a number without a point or exponent that fits into `integer`
};

struct JsonOptions {
    std::string_view file;   ///< the file's name in error messages
    bool strict = false;     ///< unknown keys are errors, and so is null for a number or a flag
    bool skipBroken = false; ///< a record in a list or map that can't be read is logged and left out
};

/// Parses a JSON text without building a tree: the caller asks for the type that it expects next, and
/// anything else throws a JsonError. A text is returned as a view, which may become invalid when the next
/// text or key is read. The source must outlive the reader.
class JsonReader {
public:
    explicit JsonReader(std::string_view text, const JsonOptions& options = {});

    const JsonOptions& Options() const { return _options; }

    /// The type of the next value, which is not read yet.
    JsonType Type();

    void BeginMap();
    /// Reads the next key of a map. False at the map's end, which is read then, too.
    bool NextKey(std::string_view& key);
    void BeginList();
    /// True if the list has another element. Otherwise, the list's end has been read.
    bool NextElement();

    void ReadNull();
    bool ReadFlag();
    JsonNumber ReadNumber();
    std::string_view ReadText();
    /// Skips the next value, whatever its type, and returns its JSON text as it stands in the source.
    std::string_view ReadRaw();
    void Skip() { SkipValue(); }
    /// Reads a whole list of integers at once, which is faster. False, with nothing read, if that isn't
    /// possible. `values` is valid until the next call.
    bool ReadIntegers(std::span<const std::int64_t>& values);

    /// Throws a JsonError if anything but white space follows.
    void End();

    /// A position in the source to which `Return` goes back.
    struct Mark {
        const char* at;
        int depth;
        bool first;
    };
    Mark Here();
    void Return(const Mark& mark);

    /// Throws a JsonError with the position of the last value or key.
    [[noreturn]] void Fail(const std::string& reason) const { FailAt(_value, reason); }
    [[noreturn]] void FailAt(const Mark& mark, const std::string& reason) const { FailAt(mark.at, reason); }

private:
    [[noreturn]] void FailAt(const char* at, const std::string& reason) const;
    [[noreturn]] void FailExpecting(const char* what) const;
    void SkipSpace() {
        while (_at != _end && (*_at == ' ' || *_at == '\n' || *_at == '\r' || *_at == '\t')) ++_at;
    }
    void Enter();
    bool Next(char close);
    void Take(std::string_view word);
    void SkipValue();
    std::string_view Unescape(const char* start);

    const char* _begin;
    const char* _end;
    const char* _at;
    const char* _value; ///< the beginning of the last value or key, for error messages
    int _depth = 0;
    bool _first = false; ///< true before the first element or member, which has no comma before it
    std::string _scratch;
    std::vector<std::int64_t> _integers;
    JsonOptions _options;
    struct Trail;
    /// The line, column and path of the last error; null before the first error.
    mutable std::shared_ptr<Trail> _trail;
};
