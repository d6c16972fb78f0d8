// Functions of Object for its position, rotation, scale and rectangle.

#include "engine/scene/Component.h"
#include "engine/scene/Object.h"

#include <cmath>

// Stays zero without a parent that has a rectangle, so stretched anchors then add nothing to
// Size().
Vector2 Object::ParentSize() const {
    return _parent && _parent->_hasRect ? _parent->Size() : Vector2();
}

/// The point from which `Layout2D::position` is measured, relative to the parent's pivot.
Vector2 Object::AnchorPoint() const {
    // Objects without such a parent measure their position from the parent's origin.
    if (!_parent || !_parent->_hasRect) return {};
    const Rect parent = _parent->OwnRect();
    // With distinct anchors, the object's own pivot picks the point between them. Anchors 0 and 1
    // with pivot 0.5 give share 0.5; in a parent 200 wide with pivot 0.5, that is -100 + 0.5 * 200
    // = 0.
    const Vector2 share = _layout.anchorMin + (_layout.anchorMax - _layout.anchorMin) * _layout.pivot;
    return Vector2{parent.x, parent.y} + share * parent.Size();
}

// With a rectangle, x and y are worked out from the layout on each call, so they follow the
// parent's size; only z comes from `_position`.
Vector3 Object::LocalPosition() const {
    if (!_hasRect) return _position;
    const Vector2 place = AnchorPoint() + _layout.position;
    return {place.x, place.y, _position.z};
}

void Object::SetLocalPosition(Vector3 position) {
    _position = position;
    // The inverse of LocalPosition, which ignores the x and y of `_position` once there is a
    // rectangle.
    if (_hasRect) _layout.position = position - AnchorPoint();
    MarkMoved();
}

float Object::Rotation() const {
    return _rotation;
}

void Object::SetRotation(float degrees) {
    _rotation = std::fmod(degrees, 360.f);
    // fmod keeps the sign, so a negative remainder needs one more turn: -450 gives -90, then 270.
    if (_rotation < 0) _rotation += 360;
    MarkMoved();
}

void Object::SetScale(Vector3 scale) {
    _scale = scale;
    MarkMoved();
}

const Affine& Object::ToWorld() const {
    if (_placeKnown) return _toWorld;
    const Vector3 place = LocalPosition();
    const Affine own = Affine::Place(place, _rotation, _scale);
    // The parent's matrix must come first, because that call also refreshes the parent's `_depth`,
    // which the next line reads.
    _toWorld = _parent ? _parent->ToWorld() * own : own;
    _depth = place.z + (_parent ? _parent->_depth : 0);
    _placeKnown = true;
    return _toWorld;
}

Vector3 Object::ToWorld(Vector3 local) const {
    // ToWorld() has to run before `_depth` is read, since it brings both up to date. Depth is only
    // added up, never scaled or rotated: depth 5 and local z 2 give 7.
    const Vector2 place = ToWorld() * Vector2(local);
    return {place.x, place.y, _depth + local.z};
}

Vector3 Object::ToLocal(Vector3 world) const {
    const Vector2 place = ToWorld().Undo(world);
    return {place.x, place.y, world.z - _depth};
}

Vector3 Object::Position() const {
    return ToWorld(Vector3());
}

void Object::SetPosition(Vector3 world) {
    SetLocalPosition(_parent ? _parent->ToLocal(world) : world);
}

float Object::WorldRotation() const {
    const float degrees = _rotation + (_parent ? _parent->WorldRotation() : 0);
    // One subtraction is enough, because SetRotation has reduced both parts to a single turn: 300
    // + 200 gives 140.
    return degrees >= 360 ? degrees - 360 : degrees;
}

void Object::SetWorldRotation(float degrees) {
    SetRotation(degrees - (_parent ? _parent->WorldRotation() : 0));
}

Vector3 Object::WorldScale() const {
    if (!_parent) return _scale;
    const Vector3 above = _parent->WorldScale();
    return {_scale.x * above.x, _scale.y * above.y, _scale.z * above.z};
}

void Object::MarkMoved() {
    // Both flags are needed: ToWorld sets `_placeKnown` again but leaves `_moved` alone. Stopping
    // here works because ToWorld settles the parent before the child.
    if (!_placeKnown && _moved) return; // all objects below are marked already
    _placeKnown = false;
    _moved = true;
    for (const auto& child : _children) child->MarkMoved();
}

// All objects below are marked as moved, but only children with distinct anchors change size with
// their parent, so only they pass the resize on. Marking comes before the hook, so that the hook
// reads new places.
void Object::MarkResized() {
    MarkMoved();
    CallHook(HookRectChanged);
    // Counts by index and reads the size again each time, because a hook may change the list of
    // children.
    for (std::size_t i = 0; i < _children.size(); ++i) {
        Object& child = *_children[i];
        if (child._hasRect && child._layout.anchorMin != child._layout.anchorMax) child.MarkResized();
    }
}

// --- Rectangle ---

void Object::SetLayout(const Layout2D& layout) {
    if (_hasRect && layout == _layout) return;
    // Stands for having no rectangle before, so that even a first layout of size zero counts as a
    // resize.
    const Vector2 before = _hasRect ? Size() : Vector2{-1, -1};
    _hasRect = true;
    _layout = layout;
    // With an unchanged size, neither the hook nor the parent is called.
    if (Size() == before) return MarkMoved();
    MarkResized();
    TellParent();
}

void Object::SetAnchoredPosition(Vector2 position) {
    if (_layout.position == position) return;
    _layout.position = position;
    MarkMoved();
}

void Object::SetSizeOffset(Vector2 size) {
    if (_layout.sizeOffset == size) return;
    _layout.sizeOffset = size;
    MarkResized();
    TellParent();
}

void Object::SetAnchors(Vector2 min, Vector2 max) {
    Layout2D layout = _layout;
    layout.anchorMin = min;
    layout.anchorMax = max;
    SetLayout(layout);
}

void Object::SetPivot(Vector2 pivot) {
    Layout2D layout = _layout;
    layout.pivot = pivot;
    SetLayout(layout);
}

void Object::SetPivotInPlace(Vector2 pivot) {
    // The way from the old pivot to the new one, before scale and rotation. A size of 100 and a
    // pivot going from 0 to 0.5 give 50, which a scale of 2 turns into 100 in the parent's space.
    const Vector2 way = (pivot - _layout.pivot) * Size();
    const Vector2 place = Vector2(LocalPosition()) + Affine::Place({}, _rotation, _scale).Direction(way);
    const float depth = _position.z;
    SetPivot(pivot);
    // The place was read before SetPivot and is set after it, because the pivot can shift
    // AnchorPoint.
    SetLocalPosition({place.x, place.y, depth});
}

Vector2 Object::Size() const {
    if (!_hasRect) return {};
    if (_layout.anchorMin == _layout.anchorMax) return _layout.sizeOffset;
    // The offset is added to the distance between the anchors: -20 with anchors 0 and 1 in a
    // parent 200 wide gives 180.
    return _layout.sizeOffset + (_layout.anchorMax - _layout.anchorMin) * ParentSize();
}

void Object::SetSize(Vector2 size) {
    SetSizeOffset(size - (_layout.anchorMax - _layout.anchorMin) * ParentSize());
}

// `lower` is measured from the lower anchor and `upper` from the upper one. With 10, -10 and pivot
// 0.5, the size offset is -20 and the position 0, which leaves a margin of 10 on both sides.
void Object::SetOffsets(Vector2 lower, Vector2 upper) {
    Layout2D layout = _layout;
    layout.sizeOffset = upper - lower;
    layout.position = lower + layout.sizeOffset * layout.pivot;
    SetLayout(layout);
}

Rect Object::OwnRect() const {
    const Vector2 size = Size();
    // The pivot is the origin: width 100 with pivot 0.5 reaches from -50 to 50.
    return {-_layout.pivot.x * size.x, -_layout.pivot.y * size.y, size.x, size.y};
}

// Starts at the lower left and goes by way of the upper left around the rectangle. Without a
// rectangle, all four are the object's position.
void Object::Corners(Vector3 (&corners)[4]) const {
    const Rect rect = OwnRect();
    corners[0] = ToWorld(Vector3(rect.x, rect.y));
    corners[1] = ToWorld(Vector3(rect.x, rect.Top()));
    corners[2] = ToWorld(Vector3(rect.Right(), rect.Top()));
    corners[3] = ToWorld(Vector3(rect.Right(), rect.y));
}
