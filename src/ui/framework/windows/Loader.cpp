/*
 * Shows and hides a spinner over a dimmed background. Show and Hide share the object's active
 * state, `_hiding` and two tweens, and each kills the background fade that the other may have left
 * running. During a fade-out the object is still active but already lets touches through.
 */
#include "ui/framework/windows/Loader.h"

#include "engine/time/ObjectTweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"

COMPONENT_FIELDS(Loader, FIELD(image), FIELD(back), FIELD(AlphaBack), FIELD(FadeTime));

// A full turn takes 360 / 2 = 180 updates.
static constexpr float DegreesAFrame = 2;

// Also true during the fade-out, since the object is switched off only when the fade ends.
// CheckBackKey therefore doesn't open the exit window until then.
bool Loader::IsShowing() const {
    return Owner() && Owner()->ActiveSelf();
}

Button* Loader::Button() {
    // The `::` is needed because inside the class the method's name hides the type's.
    return Owner()->GetOrAdd<::Button>();
}

void Loader::Show(Callback<> onClickAction) {
    // The latest Show decides what a tap does: without an action, it also removes the action of an
    // earlier call.
    Button()->Clicked.RemoveAll();
    if (onClickAction)
        Button()->OnClick(this, [this, onClickAction] {
            onClickAction();
            Hide(false);
        });
    // A spinner that is already up keeps its animation; one that is fading out is brought back.
    if (IsShowing() && !_hiding) return;
    _hiding = false;
    Owner()->SetActive(true);
    Owner()->GetOrAdd<CanvasGroup>()->blocksTouches = true;
    // A fade-out left running would switch the object off when it completes, in spite of this
    // Show.
    fadeTween.Kill();
    if (back) fadeTween = FadeTween(back.Get(), AlphaBack, FadeTime);
    _imageTween.Kill();
    // Fades in slowly, so that the spinner hardly appears before a quick answer.
    if (image) _imageTween = FadeTween(image.Get(), 1, FadeTime).From(0.f);
}

void Loader::Hide(bool instantly) {
    if (!IsShowing()) return;
    Button()->Clicked.RemoveAll();
    // Otherwise, a double tap could also hit what lies below the spinner.
    if (!_hiding) Pointer::IgnoreSecondTap();
    fadeTween.Kill();
    // Without a background there is nothing to fade. This branch also ends a fade-out at once if
    // Hide(true) follows Hide().
    if (instantly || !back) {
        _hiding = false;
        return Owner()->SetActive(false);
    }
    _hiding = true;
    Owner()->GetOrAdd<CanvasGroup>()->blocksTouches = false;
    _imageTween.Kill();
    if (image) image->color.a = 0; // the request's result may already be visible below the spinner
    fadeTween = FadeTween(back.Get(), 0, FadeTime).OnComplete(this, [this] {
        _hiding = false;
        Owner()->SetActive(false);
    });
}

void Loader::OnUpdate() {
    if (image) image->Owner()->SetRotation(image->Owner()->Rotation() - DegreesAFrame);
}

void Loader::SetBack(Image* value) {
    back = value;
}
