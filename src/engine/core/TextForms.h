#pragma once

#include "engine/core/Color.h"
#include "engine/core/Geometry.h"
#include "engine/core/Kind.h"

/// "1.5,2" or "1.5 2"; one number stands for both.
template <>
struct TextForm<Vector2> {
    static bool Parse(Vector2& value, std::string_view text);
    static std::string Print(const Vector2& value);
};
/// One number stands for all three; two leave the depth as it was.
template <>
struct TextForm<Vector3> {
    static bool Parse(Vector3& value, std::string_view text);
    static std::string Print(const Vector3& value);
};
/// "x,y,width,height"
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
