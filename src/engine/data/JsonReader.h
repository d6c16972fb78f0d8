#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

enum class JsonType : std::uint8_t { Null, Flag, Number, Text, List, Map };

/// A JSON text, or a record in it, that cannot be read. `what()` says it all in one line:
/// "offers.json:12:8 (offers.3.price): a number was expected".
class JsonError : public std::runtime_error {
public:
    JsonError(std::string reason, std::string place, std::string path);

    const std::string& Reason() const { return _reason; }
    const std::string& Place() const { return _place; } ///< "file:line:column", without a file "line:column"
    const std::string& Path() const { return _path; } ///< keys and positions from the root, "offers.3.price"

private:
    std::string _reason;
    std::string _place;
    std::string _path;
};

struct JsonNumber {
    std::string_view text;
    double real = 0;
    std::int64_t integer = 0;
    bool isInteger = false; ///< written without a fraction, and within 64 bits
};

struct JsonOptions {
    std::string_view file;   ///< named in errors
    bool strict = false;     ///< keys that a record does not know are errors
    bool skipBroken = false; ///< records in lists and maps that cannot be read are logged and left out
};

/// Reads a JSON text in one pass: the caller asks for what it expects to come next, and anything else is a
/// JsonError with its place. Nothing is built in between; texts are views into the source where they hold no
/// escapes, so a view is good until the next text is read. The source must outlive the reader.
class JsonReader {
public:
    explicit JsonReader(std::string_view text, const JsonOptions& options = {});

    const JsonOptions& Options() const { return _options; }

    /// What the next value is.
    JsonType Type();

    void BeginMap();
    /// The next key, or false at the map's end, which is then behind the reader.
    bool NextKey(std::string_view& key);
    void BeginList();
    /// Is there another element? After the last one the list's end is behind the reader.
    bool NextElement();

    void ReadNull();
    bool ReadFlag();
    JsonNumber ReadNumber();
    std::string_view ReadText();
    /// The next value, whatever it is, exactly as it stands in the source.
    std::string_view ReadRaw();
    void Skip() { SkipValue(); }
    /// A whole list of whole numbers at once, good until the next one; false, with nothing taken, if the next
    /// value is anything else.
    bool ReadIntegers(std::span<const std::int64_t>& values);

    /// Fails unless only white space is left.
    void End();

    /// A place to come back to: for reading a value twice, or for going on behind a broken one.
    struct Mark {
        const char* at;
        int depth;
        bool first;
    };
    Mark Here();
    void Return(const Mark& mark);

    /// Throws a JsonError about the value last begun.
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
    const char* _value; ///< where the last value began, for errors
    int _depth = 0;
    bool _first = false; ///< no comma is due before the next member
    std::string _scratch;
    std::vector<std::int64_t> _integers;
    JsonOptions _options;
    struct Trail;
    mutable std::shared_ptr<Trail> _trail; ///< made at the first error
};
