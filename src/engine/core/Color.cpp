#include "engine/core/Color.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdint>
#include <cstdio>

namespace {
struct NamedColor {
    std::string_view name;
    Color color;
};
constexpr NamedColor Names[] = {
    {"white", {1, 1, 1}},         {"black", {0, 0, 0}},        {"red", {1, 0, 0}},
    {"green", {0, 0.5f, 0}},      {"blue", {0, 0, 1}},         {"yellow", {1, 1, 0}},
    {"orange", {1, 0.65f, 0}},    {"purple", {0.5f, 0, 0.5f}}, {"gray", {0.5f, 0.5f, 0.5f}},
    {"grey", {0.5f, 0.5f, 0.5f}}, {"cyan", {0, 1, 1}},         {"magenta", {1, 0, 1}},
    {"clear", {1, 1, 1, 0}},
};

bool ParseHex(std::string_view digits, Color& color) {
    std::uint32_t value = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, 16);
    if (error != std::errc() || end != digits.data() + digits.size()) return false;
    const auto part = [value](int shift, int bits) {
        return static_cast<float>(value >> shift & ((1u << bits) - 1)) / static_cast<float>((1u << bits) - 1);
    };
    switch (digits.size()) {
    case 3:
        color = {part(8, 4), part(4, 4), part(0, 4)};
        return true;
    case 4:
        color = {part(12, 4), part(8, 4), part(4, 4), part(0, 4)};
        return true;
    case 6:
        color = {part(16, 8), part(8, 8), part(0, 8)};
        return true;
    case 8:
        color = {part(24, 8), part(16, 8), part(8, 8), part(0, 8)};
        return true;
    default:
        return false;
    }
}
} // namespace

bool Color::Parse(std::string_view text, Color& color) {
    if (text.starts_with('#')) return ParseHex(text.substr(1), color);
    for (const auto& [name, named] : Names)
        if (name == text) return color = named, true;
    if (findName && findName(text, color)) return true;
    return ParseHex(text, color);
}

std::string Color::Hex() const {
    const auto byte = [](float part) {
        return static_cast<unsigned>(std::lround(std::clamp(part, 0.f, 1.f) * 255));
    };
    char text[12];
    if (byte(a) == 255)
        std::snprintf(text, sizeof text, "#%02x%02x%02x", byte(r), byte(g), byte(b));
    else
        std::snprintf(text, sizeof text, "#%02x%02x%02x%02x", byte(r), byte(g), byte(b), byte(a));
    return text;
}
