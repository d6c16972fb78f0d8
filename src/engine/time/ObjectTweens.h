#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

#include <type_traits>
#include <vector>

// Ready-made tweens of scene objects. Each is tied to what it moves, and is over at once when that is gone.

/// In the world.
Tween MoveTween(Object* object, Vector3 target, float seconds);
/// As the parent sees it.
Tween LocalMoveTween(Object* object, Vector3 target, float seconds);
/// Of an interface object, in canvas units from its anchors.
Tween AnchoredMoveTween(Object* object, Vector2 target, float seconds);
Tween SizeTween(Object* object, Vector2 size, float seconds);

Tween ScaleTween(Object* object, Vector3 scale, float seconds);
Tween ScaleTween(Object* object, float scale, float seconds);
/// Swings the scale about its present value, dying away.
Tween ShakeScaleTween(Object* object, float seconds, float strength = 0.5f, int swings = 10);

/// The shortest way to this angle.
Tween RotateTween(Object* object, float degrees, float seconds);
/// On by so many degrees, also more than a full turn.
Tween TurnTween(Object* object, float degrees, float seconds);

/// Along cubic curves at an even pace. Three points for each: where it ends, then what it bends to after its
/// start and before its end. The first begins where the object is.
Tween PathTween(Object* object, const std::vector<Vector3>& points, float seconds);

/// Of a member that is open to all: MemberTween(sprite, &Sprite::size, {2, 1}, 0.3f).
template <class T, class Class, class V>
Tween MemberTween(T* thing, V Class::* member, std::type_identity_t<V> target, float seconds) {
    return Tween::To(
        OwnerRef::OrGone(thing), [thing, member] { return thing->*member; },
        [thing, member](V v) { thing->*member = v; }, target, seconds);
}
/// The opacity of anything that has one: an `alpha`, or that of its `color`.
template <class T>
Tween FadeTween(T* thing, float alpha, float seconds) {
    if constexpr (requires { thing->alpha = alpha; })
        return Tween::To(
            OwnerRef::OrGone(thing), [thing] { return thing->alpha; }, [thing](float a) { thing->alpha = a; },
            alpha, seconds);
    else
        return Tween::To(
            OwnerRef::OrGone(thing), [thing] { return thing->color.a; },
            [thing](float a) { thing->color.a = a; }, alpha, seconds);
}
template <class T>
Tween ColorTween(T* thing, Color color, float seconds) {
    return MemberTween(thing, &T::color, color, seconds);
}
