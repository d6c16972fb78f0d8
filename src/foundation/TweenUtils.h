#pragma once

#include "engine/core/Promise.h"
#include "engine/time/TweenSequence.h"

#include <optional>

class CanvasGroup;
class Component;
class Graphic;
class Object;

/// Ready-made movements: panels that appear, things that squash, flash, fade or fly on a curve. All end with
/// the object they move.
class TweenUtils {
public:
    // --- Panels that grow and show; the group's own object is scaled ---

    static Tween GetScaleFadeAnim(CanvasGroup* target, Vector3 startScale, Vector3 finishScale,
                                  float startAlpha, float finishAlpha, float duration);
    /// From nothing to full size or back. Kept, to be rewound and played again.
    static Tween GetScaleFadeAnim(CanvasGroup* target, float duration, bool appear);
    /// Size and opacity to one value, from another one or from what they are. Kept.
    static Tween GetScaleFadeAnim(CanvasGroup* target, float finish, float duration,
                                  std::optional<float> changeStartValue = {}, Easing ease = {});
    static Tween AddAppearAnimation(CanvasGroup* target, Vector3 endScale, float duration, Easing ease = {},
                                    bool playImmediately = true);
    static Tween AddAppearAnimation(CanvasGroup* target, Vector3 start, Vector3 finish, float duration,
                                    Easing ease = {}, bool playImmediately = true);
    static Tween AddAppearAnimation(CanvasGroup* target, float start, float finish, float duration,
                                    Easing ease = {}, bool playImmediately = true);

    // --- Small effects ---

    /// A short squash, 0.2 s.
    static Tween OnSelectAnimation(Object* target);
    static Tween BounceSequence(Object* t, float duration, float magnitude);
    /// Up to the full flash and back, or at once into it.
    static Tween FlashImageTween(Graphic* img, float duration, bool instantFlash = false,
                                 Easing ease = Easing::Linear);
    /// Everything seen of the object and below it. Where there is nothing to fade, the object is switched on
    /// or off.
    static Promise<> SetAlphaTween(Object* o, float alpha, float dur);
    static Promise<> SetAlphaTween(Component* component, float alpha, float dur);

    // --- Curves, in the world or as the parent sees them; without a start from where the target is ---

    static Tween Bezier2Tween(Object* target, Vector3 startPos, Vector3 control, Vector3 posEnd,
                              float duration, bool global, Easing ease = {});
    static Tween Bezier2Tween(Object* target, Vector3 control, Vector3 posEnd, float duration, bool global,
                              Easing ease = {});
    static Tween Bezier3Tween(Object* target, Vector3 startPos, Vector3 control1, Vector3 control2,
                              Vector3 posEnd, float duration, bool global, Easing ease = {});
    static Tween Bezier3Tween(Object* target, Vector3 control1, Vector3 control2, Vector3 posEnd,
                              float duration, bool global, Easing ease = {});
};
