#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class BasicButton;
class CanvasGroup;

/// Darkens what lies behind a little show, and keeps touches from it. It is no window: its template
/// "Windows/FadeBackScreen" is put wherever it is needed.
class FadeBackScreen : public Component {
    COMPONENT(FadeBackScreen, Component)
public:
    static constexpr float BACK_FADE_TIME = 0.35f, FADE_VALUE = 0.7f;

    /// Resolved when it is gone.
    const Promise<> ClosePromise = Promise<>::Pending();

    /// Both are over when the fade has ended, or another has taken its place.
    Promise<> Show(float endValue = FADE_VALUE);
    Promise<> Hide() { return FadeTo(0); }
    FadeBackScreen* SetCloseOnClick();

    void OnDestroyed() override { ClosePromise.ResolveOnce(); }

private:
    Promise<> FadeTo(float alpha);

    Ref<BasicButton> _closeButton;
    Ref<CanvasGroup> _shadeGroup;
    Tween _showhideTween;
};
