#pragma once

#include <algorithm>
#include <cmath>

/// Two numbers, such as a position or a size. y points up in the scene, but down in bitmaps and SVG pictures.
struct Vector2 {
    float x = 0;
    float y = 0;

    constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    constexpr Vector2& operator*=(float f) { return *this = *this * f; }
    constexpr bool operator==(const Vector2&) const = default;

    float Length() const { return std::hypot(x, y); }
};

/// A pair of whole numbers, such as a cell of a grid, a step between cells, or a size.
struct Vector2Int {
    int x = 0;
    int y = 0;

    constexpr operator Vector2() const { return {static_cast<float>(x), static_cast<float>(y)}; }
    constexpr Vector2Int operator+(Vector2Int o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2Int operator-(Vector2Int o) const { return {x - o.x, y - o.y}; }
    constexpr Vector2Int operator-() const { return {-x, -y}; }
    constexpr Vector2Int operator*(int f) const { return {x * f, y * f}; }
    constexpr Vector2Int& operator+=(Vector2Int o) { return *this = *this + o; }
    constexpr Vector2Int& operator-=(Vector2Int o) { return *this = *this - o; }
    constexpr bool operator==(const Vector2Int&) const = default;
};

/// A position, a displacement or a scale in three dimensions. The camera shows no perspective.
struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0)
        : x(x)
        , y(y)
        , z(z) {}
    constexpr Vector3(Vector2 v)
        : x(v.x)
        , y(v.y) {}
    constexpr operator Vector2() const { return {x, y}; }

    constexpr Vector3 operator+(Vector3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3 operator-(Vector3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vector3& operator+=(Vector3 o) { return *this = *this + o; }
    constexpr Vector3& operator-=(Vector3 o) { return *this = *this - o; }
    constexpr bool operator==(const Vector3&) const = default;

    float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

/// An axis-aligned rectangle. Its `x` and `y` are the bottom left corner, or the top left one in bitmaps and
/// SVG pictures, where y points down.
struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
    constexpr bool Empty() const { return !(width > 0 && height > 0); }
    constexpr bool operator==(const Rect&) const = default;
};

/// A two-dimensional affine transformation: p becomes xAxis * p.x + yAxis * p.y + origin.
struct Affine {
    Vector2 xAxis{1, 0};
    Vector2 yAxis{0, 1};
    Vector2 origin;

    static constexpr Affine Move(Vector2 by) { return {{1, 0}, {0, 1}, by}; }
    static constexpr Affine Scale(Vector2 by) { return {{by.x, 0}, {0, by.y}, {}}; }
    /// The transformation from an object's own coordinates to those of its parent. `degrees` is the object's
    /// rotation, from the x axis towards the y axis.
    static Affine Place(Vector2 position, float degrees, Vector2 scale) {
        if (degrees == 0) return {{scale.x, 0}, {0, scale.y}, position};
        const float angle = degrees * 0.017453292519943295f;
        const float c = std::cos(angle), s = std::sin(angle);
        return {{c * scale.x, s * scale.x}, {-s * scale.y, c * scale.y}, position};
    }

    constexpr Vector2 Direction(Vector2 v) const { return xAxis * v.x + yAxis * v.y; }
    constexpr Vector2 operator*(Vector2 p) const { return Direction(p) + origin; }
    /// Combines two transformations: the right one is applied first, then the left one.
    constexpr Affine operator*(const Affine& o) const {
        return {Direction(o.xAxis), Direction(o.yAxis), *this * o.origin};
    }
    constexpr float Determinant() const { return xAxis.x * yAxis.y - xAxis.y * yAxis.x; }
    /// Stores the inverse transformation in `inverse`. False if there is none, mostly because a scale is 0.
    constexpr bool Inverse(Affine& inverse) const {
        const float d = Determinant();
        if (!(d > 1e-20f || d < -1e-20f)) return false;
        inverse = {{yAxis.y / d, -xAxis.y / d}, {-yAxis.x / d, xAxis.x / d}, {}};
        inverse.origin = -inverse.Direction(origin);
        return true;
    }
    /// The point that this transformation maps to `p`. If a scale is 0, a point that it maps as close to `p`
    /// as possible.
    constexpr Vector2 Undo(Vector2 p) const {
        Affine inverse;
        if (Inverse(inverse)) return inverse * p;
        const Vector2 way = p - origin;
        const auto along = [&](Vector2 axis) {
            const float square = axis.x * axis.x + axis.y * axis.y;
            return square > 0 ? (way.x * axis.x + way.y * axis.y) / square : 0.f;
        };
        const float x = along(xAxis);
        return {x, x == 0 ? along(yAxis) : 0};
    }
    constexpr bool operator==(const Affine&) const = default;
};
