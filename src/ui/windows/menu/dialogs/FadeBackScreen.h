#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class BasicButton;
class CanvasGroup;

/// Darkens everything behind an animation, and blocks touches there. Callers create it from the template
/// "Windows/FadeBackScreen".
class FadeBackScreen : public Component {
    COMPONENT(FadeBackScreen, Component)
public:
    static constexpr float BACK_FADE_TIME = 0.35f, FADE_VALUE = 0.7f;

    /// Resolved when this shade is destroyed.
    const Promise<> ClosePromise = Promise<>::Pending();

    /// Fades the shade in. Resolved at the end of the fade, or when another fade replaces it.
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
