/*
 * Offers helpers without state for the cells of a grid and for vectors. The functions for
 * neighbours don't know how large the board is, so a caller has to check the result before using
 * it as an index. Vectors are passed by value, so `Set`, `Add` and `Clamp` have no effect unless
 * their result is used.
 */
#pragma once

#include "engine/core/Geometry.h"

#include <array>
#include <optional>

/// Finds neighbours of cells, and changes single coordinates of vectors. Up is y + 1. A coordinate that is
/// given as {} stays unchanged.
class VectorUtils {
public:
    using Number = std::optional<float>;

    /// The neighbours of a cell: left, up, right and down.
    static constexpr std::array<Vector2Int, 4> GetNear(Vector2Int v) {
        // The order is clockwise, so the neighbour at index i lies opposite the one at (i + 2) %
        // 4. For {0, 3} the result is {-1, 3}, {0, 4}, {1, 3}, {0, 2}.
        return {GetLeft(v), GetUp(v), GetRight(v), GetDown(v)};
    }
    static constexpr Vector2Int GetLeft(Vector2Int v) { return {v.x - 1, v.y}; }
    static constexpr Vector2Int GetUp(Vector2Int v) { return {v.x, v.y + 1}; }
    static constexpr Vector2Int GetRight(Vector2Int v) { return {v.x + 1, v.y}; }
    static constexpr Vector2Int GetDown(Vector2Int v) { return {v.x, v.y - 1}; }
    static constexpr Vector2Int GetDownLeft(Vector2Int v) { return {v.x - 1, v.y - 1}; }
    static constexpr Vector2Int GetDownRight(Vector2Int v) { return {v.x + 1, v.y - 1}; }
    static constexpr Vector2Int GetDelta(Vector2Int v, int dx, int dy) { return {v.x + dx, v.y + dy}; }
    static constexpr Vector2Int GetDelta(Vector2Int v, Vector2Int d) { return v + d; }

    static constexpr Vector3 ToVector3(float f) { return {f, f, f}; }
    static constexpr Vector3 ToVector3(Vector2 v) { return v; }
    // The casts are needed because a conversion from an int variable to float inside braces is
    // narrowing and wouldn't compile.
    static constexpr Vector3 ToVector3(Vector2Int v, int z) {
        return {static_cast<float>(v.x), static_cast<float>(v.y), static_cast<float>(z)};
    }

    static Vector2 Set(Vector2 v, Number x, Number y);
    static Vector3 Set(Vector3 v, Number x, Number y, Number z);
    static Vector2 Add(Vector2 v, Number x, Number y);
    static Vector3 Add(Vector3 v, Number x, Number y, Number z);
    static Vector2 MultiplyElementWise(Vector2 v, Number x, Number y);
    static Vector3 MultiplyElementWise(Vector3 v, Number x, Number y, Number z);

    // Each coordinate has its own range: {5, -1} between {0, 0} and {3, 3} becomes {3, 0}.
    static Vector2 Clamp(Vector2 vector, Vector2 minBounds, Vector2 maxBounds);
    static Vector3 Clamp(Vector3 vector, Vector3 minBounds, Vector3 maxBounds);
    /// True if the point lies within these bounds or on their edge.
    static bool IsInside(Vector2 vec, Vector2 min, Vector2 max);
    static bool IsInside(Vector3 vec, Vector3 min, Vector3 max);
    static bool IsInside(Vector2 vec, const Rect& rect);
    static bool InScreenRect(Vector2 vector);

    // Without `maxDist`, `MathUtils::CloseTo` decides how far apart two coordinates may be.
    static bool CloseTo(Vector2 vec, Vector2 vec2, Number maxDist = {});
    static bool CloseTo(Vector3 vec, Vector3 vec2, Number maxDist = {});
    static bool CloseTo(Vector2 vec, float v, Number maxDist = {});
    static bool CloseTo(Vector3 vec, float v, Number maxDist = {});
};
