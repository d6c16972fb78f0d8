#pragma once

#include "engine/core/Color.h"

#include <cstdint>
#include <optional>
#include <string>

/// Changes single channels of colours. A channel that is left out stays unchanged.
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
    /// Changes the colour of a graphic, such as an Image or a Text, and returns the graphic.
    template <class T>
    static T* SetColor(T* i, Channel r, Channel g, Channel b, Channel a = {}) {
        i->color = Set(i->color, r, g, b, a);
        return i;
    }

    /// Makes a colour of the number's four bytes, from the highest to the lowest. Its channels go from 0 to
    /// 255, and not from 0 to 1 as in other colours.
    static constexpr Color NumberToColor(std::uint32_t number) {
        return {static_cast<float>(number >> 24), static_cast<float>(number >> 16 & 255),
                static_cast<float>(number >> 8 & 255), static_cast<float>(number & 255)};
    }
    /// Makes a colour of a hexadecimal number, as `NumberToColor` does. Throws std::invalid_argument if the
    /// text doesn't begin with such a number.
    static Color HexToColor(const std::string& hexColor) {
        return NumberToColor(static_cast<std::uint32_t>(std::stoul(hexColor, nullptr, 16)));
    }
};
