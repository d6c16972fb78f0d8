#include "ui/framework/windows/SimpleHintView.h"

#include "core/Game.h"
#include "core/Util.h"
#include "engine/device/Screen.h"
#include "engine/time/Clock.h"
#include "engine/time/ObjectTweens.h"
#include "foundation/ObservableUtils.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(SimpleHintView, FIELD(topPipka).Optional(), FIELD(botPipka).Optional());

void SimpleHintView::OnCreated() {
    if (CloseOnAnyMouseDown()) ObservableUtils::DoWhenMouseDown(Owner(), this, [this] { HideByPress(); });
    ObservableUtils::DoWhenClickedOutside(Owner().Get(), this, [this] { HideByPress(); });
    ObservableUtils::DoWhenMouseScroll(Owner(), this, [this](float) { Hide(); });
    // The window that has opened or closed may have covered the bubble's target, or taken it away.
    if (Game::Windows)
        Game::Windows->CurrentScreen.SubscribeChanges(this, [this](const Ref<AbstractWindow>&) { Hide(); });
    Screen::Changed().Add(this, [this] { Hide(); }); // the target moves when the screen's size changes
    OnAwake();
    if (!_isShown) Hide();
}

/// Hides the bubble after a press, but not after the press that has just opened it.
void SimpleHintView::HideByPress() {
    if (_isShown && _shownInFrame != Clock::Frame()) Hide();
}

void SimpleHintView::Show() {
    _isShown = true;
    _shownInFrame = Clock::Frame();
    Owner()->SetActive(true);
    Owner()->SetScale(0);
    _showTween.Kill();
    _showTween = ScaleTween(Owner(), 1, 0.1f).Ease(Easing::OutBack);
    const Promise<> before = std::exchange(ClosePromise, Promise<>::Pending());
    if (before) before.ResolveOnce();
}

void SimpleHintView::Hide() {
    _isShown = false;
    _showTween.Kill();
    if (Owner()) Owner()->SetActive(false);
    if (ClosePromise) ClosePromise.ResolveOnce();
}

void SimpleHintView::SetPosition(const Object* toTransform) {
    Owner()->SetPosition(toTransform->Position());
    CheckFlip();
}

void SimpleHintView::CheckFlip() {
    const bool upperHalf = Owner()->Position().y >= 0;
    Util::SetActive(topPipka.Get(), upperHalf);
    Util::SetActive(botPipka.Get(), !upperHalf);
    const float way = upperHalf ? -DELTA_OFFSET_Y() : DELTA_OFFSET_Y();
    Owner()->SetLocalPosition(Owner()->LocalPosition() + Vector3(0, way));
}
