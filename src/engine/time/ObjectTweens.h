#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

#include <type_traits>
#include <vector>

// Tweens that change an object or a component, and are tied to it (see `Tween`).

/// Moves the object to a position in the world.
Tween MoveTween(Object* object, Vector3 target, float seconds);
/// Moves the object to a position in the coordinates of its parent.
Tween LocalMoveTween(Object* object, Vector3 target, float seconds);
/// Moves an interface object to a position relative to its anchors, in its parent's units.
Tween AnchoredMoveTween(Object* object, Vector2 target, float seconds);
Tween SizeTween(Object* object, Vector2 size, float seconds);

Tween ScaleTween(Object* object, Vector3 scale, float seconds);
Tween ScaleTween(Object* object, float scale, float seconds);
/// Makes the object's scale swing around its present value, less and less.
Tween ShakeScaleTween(Object* object, float seconds, float strength = 0.5f, int swings = 10);

/// Rotates the object to this angle, in the shorter direction.
Tween RotateTween(Object* object, float degrees, float seconds);
/// Rotates the object by this angle from where it is. The angle can be more than a full turn.
Tween TurnTween(Object* object, float degrees, float seconds);

/// Moves the object along a chain of cubic Bézier curves, which begins at the object's position. `points` has
/// three for each curve: its end, the control point after its start, and the control point before its end.
/// The speed doesn't depend on the shape of the curves.
Tween PathTween(Object* object, const std::vector<Vector3>& points, float seconds);

/// Changes a member of an object: MemberTween(sprite, &SpriteRenderer::size, {2, 1}, 0.3f).
template <class T, class Class, class V>
Tween MemberTween(T* thing, V Class::* member, std::type_identity_t<V> target, float seconds) {
    return Tween::To(
        OwnerRef::OrDestroyed(thing), [thing, member] { return thing->*member; },
        [thing, member](V v) { thing->*member = v; }, target, seconds);
}
/// Changes the opacity of anything that has a member `alpha` or `color`.
template <class T>
Tween FadeTween(T* thing, float alpha, float seconds) {
    if constexpr (requires { thing->alpha = alpha; })
        return Tween::To(
            OwnerRef::OrDestroyed(thing), [thing] { return thing->alpha; },
            [thing](float a) { thing->alpha = a; }, alpha, seconds);
    else
        return Tween::To(
            OwnerRef::OrDestroyed(thing), [thing] { return thing->color.a; },
            [thing](float a) { thing->color.a = a; }, alpha, seconds);
}
template <class T>
Tween ColorTween(T* thing, Color color, float seconds) {
    return MemberTween(thing, &T::color, color, seconds);
}
