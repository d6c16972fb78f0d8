#pragma once

#include "engine/core/Kind.h"

/// Replaces each "{}" by the next value: Format("Unknown quest {}", id).
template <class... Values>
std::string Format(std::string_view pattern, const Values&... values) {
    std::string text;
    const auto put = [&]<class T>(const T& value) {
        const std::size_t place = pattern.find("{}");
        if (place == std::string_view::npos) return;
        text += pattern.substr(0, place);
        pattern.remove_prefix(place + 2);
        if constexpr (std::is_same_v<T, bool>)
            text += value ? "True" : "False";
        else if constexpr (std::is_integral_v<T>)
            text += std::to_string(value);
        else if constexpr (std::is_floating_point_v<T>)
            text += PrintReal(value);
        else
            text += value;
    };
    (put(values), ...);
    return text += pattern;
}
