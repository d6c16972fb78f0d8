#pragma once

#include "engine/core/Color.h"
#include "engine/core/Geometry.h"
#include "engine/core/Kind.h"

/// Reads and writes a vector as "1.5,2"; a blank can stand for the comma. A single number sets both x and y.
template <>
struct TextForm<Vector2> {
    static bool Parse(Vector2& value, std::string_view text);
    static std::string Print(const Vector2& value);
};
/// Reads and writes a vector as "1,2,3". A single number sets x, y and z; two numbers leave z unchanged.
template <>
struct TextForm<Vector3> {
    static bool Parse(Vector3& value, std::string_view text);
    static std::string Print(const Vector3& value);
};
/// Reads and writes a rectangle as "x,y,width,height".
template <>
struct TextForm<Rect> {
    static bool Parse(Rect& value, std::string_view text);
    static std::string Print(const Rect& value);
};
template <>
struct TextForm<Color> {
    static bool Parse(Color& value, std::string_view text) { return Color::Parse(text, value); }
    static std::string Print(const Color& value) { return value.Hex(); }
};
