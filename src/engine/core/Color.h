#pragma once

#include <string>
#include <string_view>

/// An RGBA colour. Each part is from 0 to 1, and the colour isn't premultiplied by the opacity.
struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    /// Reads a colour from "#rgb", "#rgba", "#rrggbb" or "#rrggbbaa" (the # may be missing), or from a name
    /// such as "white". For any other text, returns false and leaves `color` unchanged.
    static bool Parse(std::string_view text, Color& color);
    /// The colour as "#rrggbb", or as "#rrggbbaa" if it isn't opaque.
    std::string Hex() const;
    /// Callback by which `Parse` looks up names of colours that it doesn't know itself.
    static inline bool (*findName)(std::string_view name, Color& color) = nullptr;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr bool operator==(const Color&) const = default;
};

constexpr Color Mix(const Color& from, const Color& to, float share) {
    return {from.r + (to.r - from.r) * share, from.g + (to.g - from.g) * share,
            from.b + (to.b - from.b) * share, from.a + (to.a - from.a) * share};
}
