#pragma once

#include "engine/core/Promise.h"
#include "engine/time/TweenSequence.h"

#include <optional>

class CanvasGroup;
class Component;
class Graphic;
class Object;

/// Ready-made tweens: panels that appear, and objects that are squashed, flash, fade or fly along a curve.
/// Each tween is killed when the object that it changes is destroyed.
class TweenUtils {
public:
    // --- Panels that grow and show; the group's own object is scaled ---

    static Tween GetScaleFadeAnim(CanvasGroup* target, Vector3 startScale, Vector3 finishScale,
                                  float startAlpha, float finishAlpha, float duration);
    /// Scales and fades the panel from nothing to its full size, or back. The caller can play the tween
    /// again.
    static Tween GetScaleFadeAnim(CanvasGroup* target, float duration, bool appear);
    /// Changes the panel's scale and opacity to `finish`. Both start from `changeStartValue`, or else from
    /// their present values. The caller can play the tween again.
    static Tween GetScaleFadeAnim(CanvasGroup* target, float finish, float duration,
                                  std::optional<float> changeStartValue = {}, Easing ease = {});
    static Tween AddAppearAnimation(CanvasGroup* target, Vector3 endScale, float duration, Easing ease = {},
                                    bool playImmediately = true);
    static Tween AddAppearAnimation(CanvasGroup* target, Vector3 start, Vector3 finish, float duration,
                                    Easing ease = {}, bool playImmediately = true);
    static Tween AddAppearAnimation(CanvasGroup* target, float start, float finish, float duration,
                                    Easing ease = {}, bool playImmediately = true);

    // --- Small effects ---

    /// Squashes the object several times within 0.2 seconds.
    static Tween OnSelectAnimation(Object* target);
    static Tween BounceSequence(Object* t, float duration, float magnitude);
    /// Makes the graphic flash up, and lets the flash fade. With `instantFlash`, the flash begins at full
    /// strength.
    static Tween FlashImageTween(Graphic* img, float duration, bool instantFlash = false,
                                 Easing ease = Easing::Linear);
    /// Fades all active pictures, texts and skeletons of the object and below it. If there are none,
    /// activates the object, or deactivates it if `alpha` is 0.
    static Promise<> SetAlphaTween(Object* o, float alpha, float dur);
    static Promise<> SetAlphaTween(Component* component, float alpha, float dur);

    // --- Flights in a curve ---

    /// Moves an object in a Bézier curve, as do the functions below. The positions are in world coordinates
    /// if `global` is true, and otherwise in those of the object's parent. Without `startPos`, the curve
    /// begins where the object is.
    static Tween Bezier2Tween(Object* target, Vector3 startPos, Vector3 control, Vector3 posEnd,
                              float duration, bool global, Easing ease = {});
    static Tween Bezier2Tween(Object* target, Vector3 control, Vector3 posEnd, float duration, bool global,
                              Easing ease = {});
    static Tween Bezier3Tween(Object* target, Vector3 startPos, Vector3 control1, Vector3 control2,
                              Vector3 posEnd, float duration, bool global, Easing ease = {});
    static Tween Bezier3Tween(Object* target, Vector3 control1, Vector3 control2, Vector3 posEnd,
                              float duration, bool global, Easing ease = {});
};
