/*
 * Finds out where an interface object lies, from its four corners. The visibility checks turn the
 * corners into pixels with the main camera and look for one inside a rectangle, while Overlaps
 * compares rectangles in the world and needs no camera.
 */
#include "ui/framework/controls/layout/RendererExtensions.h"

#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Object.h"

static bool AnyCornerIn(const Object* rt, const Rect& pixels) {
    // An object without a parent counts as not visible.
    if (!rt || !rt->Parent()) return false;
    Vector3 corners[4];
    rt->Corners(corners);
    return std::any_of(std::begin(corners), std::end(corners),
                       [&](Vector3 corner) { return pixels.Contains(Camera::Main().WorldToScreen(corner)); });
}

bool RendererExtensions::IsVisible(const Object* rt) {
    return AnyCornerIn(rt, {0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())});
}

bool RendererExtensions::IsVisibleIn(const Object* rt, const Object* checkTransform) {
    return AnyCornerIn(rt, ToScreenSpaceRect(checkTransform));
}

Rect RendererExtensions::ToScreenSpaceRect(const Object* rt) {
    Vector3 corners[4];
    rt->Corners(corners);
    const Vector2 low = Camera::Main().WorldToScreen(corners[0]);
    const Vector2 high = Camera::Main().WorldToScreen(corners[2]);
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect RendererExtensions::WorldRect(const Object* rt) {
    Vector3 corners[4];
    rt->Corners(corners);
    // Starts from a real corner; starting from zero would stretch the rectangle to the origin.
    Vector2 low = corners[0], high = corners[0];
    for (const Vector3& corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool RendererExtensions::Overlaps(const Object* a, const Object* b) {
    const Rect one = WorldRect(a), other = WorldRect(b);
    // Rectangles that only touch don't overlap: if one ends at x = 10 and the other begins there,
    // the result is false.
    return one.x < other.Right() && other.x < one.Right() && one.y < other.Top() && other.y < one.Top();
}
