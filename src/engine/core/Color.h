#pragma once

#include <string>
#include <string_view>

/// A colour with opacity, each from 0 to 1 and not multiplied by the opacity.
struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    /// "#rgb", "#rrggbb", "#rrggbbaa" (the # may be missing) or a name: white, black, red, green, blue,
    /// yellow, clear, …, or one that findName knows. False, and nothing changed, for anything else.
    static bool Parse(std::string_view text, Color& color);
    /// As #rrggbb, or #rrggbbaa when it is not opaque.
    std::string Hex() const;
    /// Finds names that are not built in.
    static inline bool (*findName)(std::string_view name, Color& color) = nullptr;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr bool operator==(const Color&) const = default;
};

constexpr Color Mix(const Color& from, const Color& to, float share) {
    return {from.r + (to.r - from.r) * share, from.g + (to.g - from.g) * share,
            from.b + (to.b - from.b) * share, from.a + (to.a - from.a) * share};
}
