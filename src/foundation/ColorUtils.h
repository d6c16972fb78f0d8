#pragma once

#include "engine/core/Color.h"

#include <cstdint>
#include <optional>
#include <string>

/// Colours with some of their channels changed. What is left out stays as it is.
class ColorUtils {
public:
    using Channel = std::optional<float>;

    static constexpr Color Set(Color c, Channel r, Channel g, Channel b, Channel a = {}) {
        return {r.value_or(c.r), g.value_or(c.g), b.value_or(c.b), a.value_or(c.a)};
    }
    static constexpr Color SetAlpha(Color color, float alpha) { return color.WithAlpha(alpha); }
    static constexpr Color Add(Color c, Channel r, Channel g, Channel b, Channel a = {}) {
        return {c.r + r.value_or(0), c.g + g.value_or(0), c.b + b.value_or(0), c.a + a.value_or(0)};
    }
    /// Of a picture, a text or a sprite, which it gives back.
    template <class T>
    static T* SetColor(T* i, Channel r, Channel g, Channel b, Channel a = {}) {
        i->color = Set(i->color, r, g, b, a);
        return i;
    }

    /// The four bytes, from the highest, as they are: 0 to 255.
    static constexpr Color NumberToColor(std::uint32_t number) {
        return {static_cast<float>(number >> 24), static_cast<float>(number >> 16 & 255),
                static_cast<float>(number >> 8 & 255), static_cast<float>(number & 255)};
    }
    /// Throws for a text that is no such number.
    static Color HexToColor(const std::string& hexColor) {
        return NumberToColor(static_cast<std::uint32_t>(std::stoul(hexColor, nullptr, 16)));
    }
};
