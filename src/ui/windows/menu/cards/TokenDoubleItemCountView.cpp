/*
 * Stages the badges for a repeated card in steps that the caller starts. `SetItemCount` resets the
 * extras, `ShowGoldenAnim` hides the badges behind an opening animation, `ShowTokenDoubleAnim`
 * lets them grow, and `TurnOffExtra` clears the extras away.
 */
#include "ui/windows/menu/cards/TokenDoubleItemCountView.h"

#include "core/Game.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Text.h"
#include "foundation/AbstractAnimationController.h"
#include "ui/windows/reward/RewardAnimations.h"

COMPONENT_FIELDS(TokenDoubleItemCountView, FIELD(_tokens), FIELD(_doubleText), FIELD(_forwardAnimation),
                 FIELD(_backAnimation));

Promise<Picture> TokenDoubleItemCountView::SetItemCount(const ItemCount& value, std::string replaceIconPath) {
    _doubleText->Set(Game::Localize("card_double"));
    // Only the alpha is cleared; `ShowTokenDoubleAnim` fades it in from here.
    _doubleText->color.a = 0;
    _forwardAnimation->Owner()->SetActive(false);
    _backAnimation->Owner()->SetActive(false);
    return ItemCountView::SetItemCount(value, std::move(replaceIconPath));
}

void TokenDoubleItemCountView::ShowGoldenAnim() {
    _tokens->SetScale(0);
    _forwardAnimation->Owner()->SetActive(true);
    _forwardAnimation->Play("open_2");
}

Promise<> TokenDoubleItemCountView::ShowTokenDoubleAnim() {
    RewardAnimations::OpenRays(_backAnimation);
    FadeTween(_doubleText.Get(), 1, DOUBLE_SHOW_TIME).Delay(DOUBLE_SHOW_DELAY);
    // The promise ends with the badges' growth after 0.25 seconds, while the text needs 0.2 + 0.2
    // = 0.4 seconds to appear fully.
    return ScaleTween(_tokens, 1, TOKEN_SHOW_ANIM_TIME).Ease(Easing::OutBack).Ending();
}

void TokenDoubleItemCountView::TurnOffExtra() {
    _forwardAnimation->Owner()->SetActive(false);
    RewardAnimations::FoldRays(_backAnimation);
    FadeTween(_doubleText.Get(), 0, DOUBLE_SHOW_TIME);
}
