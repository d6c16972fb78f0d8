#pragma once

#include "engine/core/TextForms.h"

#include <limits>

enum class Axis { Horizontal, Vertical };

/// The part of a point or size that lies along an axis.
constexpr float& Along(Axis axis, Vector2& v) {
    return axis == Axis::Horizontal ? v.x : v.y;
}
constexpr float Along(Axis axis, const Vector2& v) {
    return axis == Axis::Horizontal ? v.x : v.y;
}

/// Free room inside a rectangle's edges.
struct Padding {
    float left = 0;
    float right = 0;
    float top = 0;
    float bottom = 0;

    constexpr float Start(Axis axis) const { return axis == Axis::Horizontal ? left : top; }
    constexpr float Sum(Axis axis) const { return axis == Axis::Horizontal ? left + right : top + bottom; }
    constexpr bool operator==(const Padding&) const = default;
};

/// "left right top bottom"; two numbers are both sides, then top and bottom; one number stands for all.
template <>
struct TextForm<Padding> {
    static bool Parse(Padding& value, std::string_view text);
    static std::string Print(const Padding& value);
};

/// Where things lie in more room than they need.
enum class Align { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };
ENUM_NAMES(Align, ENUM_NAME(TopLeft), ENUM_NAME(Top), ENUM_NAME(TopRight), ENUM_NAME(Left), ENUM_NAME(Center),
           ENUM_NAME(Right), ENUM_NAME(BottomLeft), ENUM_NAME(Bottom), ENUM_NAME(BottomRight));

/// The share of the free room that lies before the thing, seen from the left or from the top.
constexpr float ShareBefore(Align align, Axis axis) {
    const int place = static_cast<int>(align);
    return static_cast<float>(axis == Axis::Horizontal ? place % 3 : place / 3) / 2;
}

/// What size an interface object would like along one axis, in canvas units.
struct WantedSize {
    float least = 0;
    float preferred = 0;
    float flexible = 0; ///< its part in room that is left over; 0 wants none
    float greatest = std::numeric_limits<float>::infinity();

    static constexpr WantedSize Exactly(float size) { return {size, size}; }
};

/// A component that knows what size its object should have: a text, a picture, a group of children.
class HasWantedSize {
public:
    virtual WantedSize Wanted(Axis axis) const = 0;

protected:
    ~HasWantedSize() = default;
};
