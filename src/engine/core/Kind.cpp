/*
 * Turns text into numbers, enumeration values and members, and prints real numbers. ParseMember
 * chooses the parser by the kind's shape; for integers and enumerations it tries a number, then a
 * name, and checks the range with Fits before the kind's setter narrows the value. Text that
 * doesn't fit is reported by returning false.
 */
#include "engine/core/Kind.h"

#include <algorithm>

bool ParseInteger(std::string_view text, std::int64_t& value) {
    const char* end = text.data() + text.size();
    // std::from_chars accepts a minus sign but no plus sign, so a leading plus is skipped.
    const auto result = std::from_chars(text.data() + (text.starts_with('+') ? 1 : 0), end, value);
    return result.ec == std::errc() && result.ptr == end;
}

bool ParseReal(std::string_view text, double& value) {
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data() + (text.starts_with('+') ? 1 : 0), end, value);
    return result.ec == std::errc() && result.ptr == end;
}

namespace {
template <class T>
std::string Shortest(T value) {
    char buffer[64];
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr};
}
} // namespace

std::string PrintReal(double value) {
    return Shortest(value);
}
// Keeps float precision: 0.1f prints as 0.1, but widened to double it would print many more
// digits.
std::string PrintReal(float value) {
    return Shortest(value);
}

bool Fits(std::int64_t value, const Kind& kind) {
    // A shift by 64 bits would be undefined, so eight-byte types are handled apart.
    if (kind.size >= sizeof value) return kind.isSigned || value >= 0;
    const auto bits = kind.size * 8;
    // One signed byte gives the limit 128, so -128 to 127 fit; an unsigned one gives 256, so 0 to
    // 255 fit.
    const std::int64_t limit = std::int64_t(1) << (kind.isSigned ? bits - 1 : bits);
    return value < limit && value >= (kind.isSigned ? -limit : 0);
}

namespace {
bool SameName(std::string_view a, std::string_view b) {
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? c + 32 : c; };
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [&](char x, char y) { return lower(x) == lower(y); });
}
} // namespace

bool ParseName(const Kind& kind, std::string_view text, std::int64_t& value) {
    if (!kind.names) return false;
    if (const auto bar = text.find('|'); bar != text.npos) {
        std::int64_t rest = 0;
        // The text after the first bar may hold more bars: names worth 1, 2 and 4 give 1 | (2 | 4)
        // = 7.
        if (!ParseName(kind, text.substr(0, bar), value) || !ParseName(kind, text.substr(bar + 1), rest))
            return false;
        value |= rest;
        return true;
    }
    for (const EnumName& known : kind.names())
        if (SameName(known.name, text)) return value = known.value, true;
    return false;
}

bool ParseMember(const Kind& kind, void* member, std::string_view text) {
    std::int64_t integer = 0;
    double real = 0;
    switch (kind.shape) {
    case Shape::Flag:
        if (text != "true" && text != "1" && text != "false" && text != "0") return false;
        return kind.setInteger(member, text == "true" || text == "1"), true;
    case Shape::Enumeration:
    case Shape::Integer:
        if (!ParseInteger(text, integer) && !ParseName(kind, text, integer)) return false;
        if (!Fits(integer, kind)) return false;
        return kind.setInteger(member, integer), true;
    case Shape::Real:
        if (!ParseReal(text, real)) return false;
        return kind.setReal(member, real), true;
    case Shape::Text:
    case Shape::Value:
        return kind.parse(member, text);
    default:
        return false;
    }
}
