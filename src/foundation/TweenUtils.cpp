/*
 * Builds tweens for panels, small effects and flights, mostly by combining simple scale, fade and
 * value tweens. The shorter overloads fill in start values and pass on to the fuller ones.
 * `SetAlphaTween` differs from the rest: it starts separate fades and returns a promise instead of
 * a tween.
 */
#include "foundation/TweenUtils.h"

#include "engine/anim/Skeleton.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/MathUtils.h"
#include "foundation/UtilsPromises.h"

namespace {
Vector3 Uniform(float scale) {
    return {scale, scale, scale};
}

Vector3 PlaceOf(const Object* object, bool global) {
    return global ? object->Position() : object->LocalPosition();
}

// Runs a number from 0 to 1 and places the object at that point of the curve. The easing acts on
// this number, so it changes the speed along the path and not its shape. `curve` is copied into
// the tween, which outlives this call.
template <class Curve>
Tween Fly(Object* target, float duration, bool global, const Easing& ease, Curve curve) {
    return Tween::Value(target, 0.f, 1.f, duration,
                        [target, global, curve](float t) {
                            global ? target->SetPosition(curve(t)) : target->SetLocalPosition(curve(t));
                        })
        .Ease(ease);
}

// Ties each fade to the object at the top, not only to the graphic's own. The count tells
// `SetAlphaTween` whether there was anything to fade.
template <class T>
int FadeAll(Object* object, float alpha, float duration) {
    int count = 0;
    for (T* graphic : object->AllBelow<T>()) {
        FadeTween(graphic, alpha, duration).Tie(object);
        ++count;
    }
    return count;
}
} // namespace

// --- Panels ---

Tween TweenUtils::GetScaleFadeAnim(CanvasGroup* target, Vector3 startScale, Vector3 finishScale,
                                   float startAlpha, float finishAlpha, float duration) {
    Object* object = target->Owner();
    return TweenSequence(object)
        .Append(FadeTween(target, finishAlpha, duration).From(startAlpha))
        .Join(ScaleTween(object, finishScale, duration).From(startScale));
}

Tween TweenUtils::GetScaleFadeAnim(CanvasGroup* target, float duration, bool appear) {
    // Appearing runs from 0 to 1, and disappearing from 1 to 0, for scale and opacity alike.
    const float start = appear ? 0 : 1;
    return GetScaleFadeAnim(target, Uniform(start), Uniform(1 - start), start, 1 - start, duration)
        .KeepAfterEnd();
}

Tween TweenUtils::GetScaleFadeAnim(CanvasGroup* target, float finish, float duration,
                                   std::optional<float> changeStartValue, Easing ease) {
    Object* object = target->Owner();
    const Tween fade = FadeTween(target, finish, duration).Ease(ease);
    const Tween scale = ScaleTween(object, finish, duration).Ease(ease);
    // A start value of 0 counts as given, because the optional is tested and not the number. With
    // 0.5 and a `finish` of 1, scale and opacity both run from 0.5 to 1.
    if (changeStartValue) {
        fade.From(*changeStartValue);
        scale.From(Uniform(*changeStartValue));
    }
    return TweenSequence(object).Append(fade).Join(scale).KeepAfterEnd();
}

Tween TweenUtils::AddAppearAnimation(CanvasGroup* target, Vector3 start, Vector3 finish, float duration,
                                     Easing ease, bool playImmediately) {
    // The opacity runs from 0 to 1 whatever scales are given. A caller who doesn't want it played
    // at once gets it paused and has to start it.
    const Tween appearance = GetScaleFadeAnim(target, start, finish, 0, 1, duration).Ease(ease);
    if (!playImmediately) appearance.Pause();
    return appearance;
}

Tween TweenUtils::AddAppearAnimation(CanvasGroup* target, Vector3 endScale, float duration, Easing ease,
                                     bool playImmediately) {
    return AddAppearAnimation(target, Vector3(), endScale, duration, ease, playImmediately);
}

Tween TweenUtils::AddAppearAnimation(CanvasGroup* target, float start, float finish, float duration,
                                     Easing ease, bool playImmediately) {
    return AddAppearAnimation(target, Uniform(start), Uniform(finish), duration, ease, playImmediately);
}

// --- Small effects ---

Tween TweenUtils::OnSelectAnimation(Object* target) {
    // The scale at the time of the call counts as the resting one, to which the last step returns.
    // Call this while the object isn't being scaled by another tween.
    const Vector3 rest = target->Scale();
    const auto to = [&](float x, float y) {
        return ScaleTween(target, Vector3(rest.x * x, rest.y * y, rest.z), 0.05f);
    };
    return TweenSequence(target)
        .Append(to(0.95f, 1.01f))
        .Append(to(1.05f, 0.9f))
        .Append(to(0.95f, 1.01f))
        .Append(to(1, 1));
}

Tween TweenUtils::BounceSequence(Object* t, float duration, float magnitude) {
    const Vector3 rest = t->Scale();
    const auto to = [&](float x, float y, Easing::Name ease) {
        return ScaleTween(t, Vector3(rest.x * x, rest.y * y, rest.z), duration / 3).Ease(ease);
    };
    return TweenSequence(t)
        .Append(to(1 + magnitude, 1 - magnitude, Easing::OutCubic))
        .Append(to(1 - magnitude, 1 + magnitude, Easing::InCubic))
        .Append(to(1, 1, Easing::OutCubic));
}

Tween TweenUtils::FlashImageTween(Graphic* img, float duration, bool instantFlash, Easing ease) {
    const auto to = [&](float flash) {
        return Tween::To(
            img, [img] { return img->material.flash; }, [img](float f) { img->material.flash = f; }, flash,
            duration / 2);
    };
    TweenSequence flash(img);
    // Both ways take the whole duration. With 0.4 seconds, the flash either rises for 0.2 or is
    // held at 1 for 0.2, and then fades for 0.2. The instant flash is set during this call, before
    // the tween runs.
    if (instantFlash) {
        img->material.flash = 1;
        flash.AppendPause(duration / 2);
    } else {
        flash.Append(to(1));
    }
    return flash.Append(to(0)).Ease(ease);
}

Promise<> TweenUtils::SetAlphaTween(Object* o, float alpha, float dur) {
    if (!o || !o->Exists()) return Promise<>::Resolved();
    // The counts are added up so that all four kinds are faded; a logical "or" would stop at the
    // first kind found.
    const int faded = FadeAll<Image>(o, alpha, dur) + FadeAll<Text>(o, alpha, dur) +
                      FadeAll<SpriteRenderer>(o, alpha, dur) + FadeAll<Skeleton>(o, alpha, dur);
    // Waits for the time and not for the fades themselves. An object faded to 0 this way isn't
    // deactivated here.
    if (faded) return UtilsPromises::Wait(dur);
    o->SetActive(alpha > 0);
    return Promise<>::Resolved();
}

Promise<> TweenUtils::SetAlphaTween(Component* component, float alpha, float dur) {
    return SetAlphaTween(component && component->Exists() ? component->Owner().Get() : nullptr, alpha, dur);
}

// --- Curves ---

Tween TweenUtils::Bezier2Tween(Object* target, Vector3 startPos, Vector3 control, Vector3 posEnd,
                               float duration, bool global, Easing ease) {
    return Fly(target, duration, global, ease,
               [=](float t) { return MathUtils::Bezier2(startPos, control, posEnd, t); });
}
Tween TweenUtils::Bezier2Tween(Object* target, Vector3 control, Vector3 posEnd, float duration, bool global,
                               Easing ease) {
    // The start is read now, in the same coordinates in which `Fly` will set the position.
    return Bezier2Tween(target, PlaceOf(target, global), control, posEnd, duration, global, ease);
}

Tween TweenUtils::Bezier3Tween(Object* target, Vector3 startPos, Vector3 control1, Vector3 control2,
                               Vector3 posEnd, float duration, bool global, Easing ease) {
    return Fly(target, duration, global, ease,
               [=](float t) { return MathUtils::Bezier3(startPos, control1, control2, posEnd, t); });
}
Tween TweenUtils::Bezier3Tween(Object* target, Vector3 control1, Vector3 control2, Vector3 posEnd,
                               float duration, bool global, Easing ease) {
    return Bezier3Tween(target, PlaceOf(target, global), control1, control2, posEnd, duration, global, ease);
}
