#pragma once

#include "engine/core/TextForms.h"

#include <limits>

enum class Axis { Horizontal, Vertical };

/// The coordinate of a point, or the length of a size, along an axis.
constexpr float& Along(Axis axis, Vector2& v) {
    return axis == Axis::Horizontal ? v.x : v.y;
}
constexpr float Along(Axis axis, const Vector2& v) {
    return axis == Axis::Horizontal ? v.x : v.y;
}

/// The free space inside a rectangle's edges.
struct Padding {
    float left = 0;
    float right = 0;
    float top = 0;
    float bottom = 0;

    constexpr float Start(Axis axis) const { return axis == Axis::Horizontal ? left : top; }
    constexpr float Sum(Axis axis) const { return axis == Axis::Horizontal ? left + right : top + bottom; }
    constexpr bool operator==(const Padding&) const = default;
};

/// Reads a padding as "left right top bottom", as two numbers (the first for left and right, the second for
/// top and bottom), or as one number for all edges.
template <>
struct TextForm<Padding> {
    static bool Parse(Padding& value, std::string_view text);
    static std::string Print(const Padding& value);
};

/// Where something lies in a rectangle that is larger than it.
enum class Align { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };
ENUM_NAMES(Align, ENUM_NAME(TopLeft), ENUM_NAME(Top), ENUM_NAME(TopRight), ENUM_NAME(Left), ENUM_NAME(Center),
           ENUM_NAME(Right), ENUM_NAME(BottomLeft), ENUM_NAME(Bottom), ENUM_NAME(BottomRight));

/// The share of the free space that lies to the left of an aligned object, or above it: 0, 0.5 or 1.
constexpr float ShareBefore(Align align, Axis axis) {
    const int place = static_cast<int>(align);
    return static_cast<float>(axis == Axis::Horizontal ? place % 3 : place / 3) / 2;
}

/// The size that an interface object asks for along one axis, in canvas units.
struct WantedSize {
    float least = 0;
    float preferred = 0;
    float flexible = 0; ///< weight for sharing the space that is left over; 0 for none
    float greatest = std::numeric_limits<float>::infinity();

    static constexpr WantedSize Exactly(float size) { return {size, size}; }
};

/// Implemented by components that know which size their object should have, such as a text, a picture or a
/// layout group.
class HasWantedSize {
public:
    virtual WantedSize Wanted(Axis axis) const = 0;

protected:
    ~HasWantedSize() = default;
};
