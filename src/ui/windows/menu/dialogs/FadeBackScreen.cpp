/*
 * Fades a shade in and out through the alpha of one canvas group. All fades share a single tween,
 * so a new one replaces the one in progress.
 */
#include "ui/windows/menu/dialogs/FadeBackScreen.h"

#include "core/Utils.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/framework/controls/buttons/BasicButton.h"

COMPONENT_FIELDS(FadeBackScreen, FIELD(_closeButton), FIELD(_shadeGroup));

Promise<> FadeBackScreen::Show(float endValue) {
    // Starts from fully clear, whereas `Hide` starts from the present alpha.
    _shadeGroup->alpha = 0;
    return FadeTo(endValue);
}

Promise<> FadeBackScreen::FadeTo(float alpha) {
    _showhideTween.Kill();
    _showhideTween = Utils::DOFade(_shadeGroup->Owner(), alpha, BACK_FADE_TIME);
    return _showhideTween.Ending().EitherWay();
}

FadeBackScreen* FadeBackScreen::SetCloseOnClick() {
    _closeButton->SetOnClick(this, [this] { Owner()->Destroy(); });
    return this;
}
