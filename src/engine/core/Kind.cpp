#include "engine/core/Kind.h"

bool ParseInteger(std::string_view text, std::int64_t& value) {
    const char* end = text.data() + text.size();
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
std::string PrintReal(float value) {
    return Shortest(value);
}
