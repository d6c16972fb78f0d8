/*
 * Works on vectors one coordinate at a time. A missing coordinate is replaced by a value that
 * changes nothing: the old one in `Set`, 0 in `Add` and 1 in `MultiplyElementWise`. The overloads
 * build on each other: `Clamp` for two dimensions uses the one for three, while `IsInside` and
 * `CloseTo` for three use those for two and then test z.
 */
#include "foundation/VectorUtils.h"

#include "engine/device/Screen.h"
#include "foundation/MathUtils.h"

// A 0 is a value like any other, and only {} keeps the old one: `Set({2, 3}, 0, {})` gives {0, 3}.
Vector2 VectorUtils::Set(Vector2 v, Number x, Number y) {
    return {x.value_or(v.x), y.value_or(v.y)};
}
Vector3 VectorUtils::Set(Vector3 v, Number x, Number y, Number z) {
    return {x.value_or(v.x), y.value_or(v.y), z.value_or(v.z)};
}
Vector2 VectorUtils::Add(Vector2 v, Number x, Number y) {
    return {v.x + x.value_or(0), v.y + y.value_or(0)};
}
Vector3 VectorUtils::Add(Vector3 v, Number x, Number y, Number z) {
    return {v.x + x.value_or(0), v.y + y.value_or(0), v.z + z.value_or(0)};
}
Vector2 VectorUtils::MultiplyElementWise(Vector2 v, Number x, Number y) {
    return {v.x * x.value_or(1), v.y * y.value_or(1)};
}
Vector3 VectorUtils::MultiplyElementWise(Vector3 v, Number x, Number y, Number z) {
    return {v.x * x.value_or(1), v.y * y.value_or(1), v.z * z.value_or(1)};
}

Vector2 VectorUtils::Clamp(Vector2 vector, Vector2 minBounds, Vector2 maxBounds) {
    return Clamp(Vector3(vector), Vector3(minBounds), Vector3(maxBounds));
}
Vector3 VectorUtils::Clamp(Vector3 vector, Vector3 minBounds, Vector3 maxBounds) {
    return {MathUtils::Clamp(vector.x, minBounds.x, maxBounds.x),
            MathUtils::Clamp(vector.y, minBounds.y, maxBounds.y),
            MathUtils::Clamp(vector.z, minBounds.z, maxBounds.z)};
}

bool VectorUtils::IsInside(Vector2 vec, Vector2 min, Vector2 max) {
    return MathUtils::Between(vec.x, min.x, max.x) && MathUtils::Between(vec.y, min.y, max.y);
}
bool VectorUtils::IsInside(Vector3 vec, Vector3 min, Vector3 max) {
    return IsInside(Vector2(vec), Vector2(min), Vector2(max)) && MathUtils::Between(vec.z, min.z, max.z);
}
bool VectorUtils::IsInside(Vector2 vec, const Rect& rect) {
    return IsInside(vec, Vector2{rect.x, rect.y}, Vector2{rect.Right(), rect.Top()});
}
// Reads the screen's size on each call, so the result follows a change of resolution.
bool VectorUtils::InScreenRect(Vector2 vector) {
    return IsInside(vector, {}, Vector2Int{Screen::Width(), Screen::Height()});
}

// Compares each axis for itself, not the length of the difference: with a `maxDist` of 1, {0, 0}
// and {0.9, 0.9} are close although they are about 1.27 apart.
bool VectorUtils::CloseTo(Vector2 vec, Vector2 vec2, Number maxDist) {
    return MathUtils::CloseTo(vec.x, vec2.x, maxDist) && MathUtils::CloseTo(vec.y, vec2.y, maxDist);
}
bool VectorUtils::CloseTo(Vector3 vec, Vector3 vec2, Number maxDist) {
    return CloseTo(Vector2(vec), Vector2(vec2), maxDist) && MathUtils::CloseTo(vec.z, vec2.z, maxDist);
}
bool VectorUtils::CloseTo(Vector2 vec, float v, Number maxDist) {
    return CloseTo(vec, Vector2{v, v}, maxDist);
}
bool VectorUtils::CloseTo(Vector3 vec, float v, Number maxDist) {
    return CloseTo(vec, ToVector3(v), maxDist);
}
