/*
 * Turns pointer events into clicks, and adds press animations, sounds, second-tap confirmation,
 * locking and fading. A press sets `_wasPointerDown`, leaving and entering the button update
 * `_wasPointerExit`, and the release reads both to decide whether it was a click. Confirmation
 * rests on `_doubleClickWait`: the first click starts it, and a click while it is active counts as
 * the second tap. The animations share the object's scale, so `selectTween` and `_pressTween`
 * pause or end each other, and both work from `_baseScale`.
 */
#include "ui/framework/controls/buttons/BasicButton.h"

#include "config/SoundManager.h"
#include "core/BaseTemplates.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/framework/controls/texts/FloatingText.h"

COMPONENT_FIELDS(BasicButton, FIELD(button).Optional(), FIELD(effect).Optional(),
                 FIELD(dropParticleSystem).Optional(), FIELD(ItemDropLocalPos).Optional(),
                 FIELD(group).Optional(), FIELD(NeedAlphaOnDisabled), FIELD(NeedAnimateOnClick),
                 FIELD(NeedAnimateOnUnPress), FIELD(scaleX), FIELD(scaleY));

static constexpr float StepTime = 0.05f;

void BasicButton::OnCreated() {
    if (!button) button = Get<::Button>();
    if (!group) group = Get<CanvasGroup>();
    // Every animation multiplies this scale or returns to it, so a scale that is set on the object
    // later isn't taken into account.
    _baseScale = Owner()->Scale();
    if (effect) effect->Owner()->SetActive(false);
    if (dropParticleSystem) dropParticleSystem->Owner()->SetActive(false);
    OnAwake();
}

Event<>& BasicButton::onClick() {
    // Listeners can be added before `OnCreated` has run. Without this search they would land in
    // `_ownClick`, which isn't raised once a `Button` is found.
    if (!button && Owner()) button = Get<::Button>();
    return button ? button->Clicked : _ownClick;
}

// --- The pointer's events ---

void BasicButton::OnPointerDown(const PointerEvent&) {
    if (!_touchable || !CanvasGroup::Interactable(Owner())) return;
    // The condition is checked only here. A refused press leaves `_wasPointerDown` false, so the
    // exit, enter and release that follow are ignored too.
    if (_hasAnswer && !_hasAnswer()) return;
    _wasPointerDown = true;
    _wasPointerExit = false;
    OnDownCallback.Raise();
    if (_doubleClickWait.Active()) OnDoubleDownCallback.Raise();
    if (NeedAnimateOnClick) OnPressAnimationStart();
}

void BasicButton::OnPointerExit(const PointerEvent&) {
    if (!_wasPointerDown) return;
    _wasPointerExit = true;
    if (NeedAnimateOnClick) OnPressAnimationFinished();
}

void BasicButton::OnPointerEnter(const PointerEvent&) {
    if (!_wasPointerDown) return;
    _wasPointerExit = false;
    if (NeedAnimateOnClick) OnPressAnimationStart();
}

void BasicButton::OnPointerUp(const PointerEvent& event) {
    // Both flags are cleared whatever the outcome, so that the next press starts afresh.
    const bool wasDown = std::exchange(_wasPointerDown, false);
    const bool left = std::exchange(_wasPointerExit, false);
    // A finger that leaves the button and comes back before the release still clicks. A drag, a
    // cancelled touch, or a button that became untouchable meanwhile doesn't.
    const bool clicked = wasDown && !left && _touchable && !event.dragging && !event.cancelled &&
                         CanvasGroup::Interactable(Owner());
    if (!clicked) {
        if (NeedAnimateOnClick && wasDown) OnPressAnimationFinished();
        return;
    }
    if (NeedAnimateOnClick) {
        selectTween.Kill();
        if (NeedAnimateOnUnPress)
            OnSelectAnimation();
        else
            OnPressAnimationFinished();
    }
    // With an engine `Button`, `onClick` returns that button's event, which the engine raises
    // itself. Raising is left to this component only without one.
    if (!button) _ownClick.Raise();
    PlaySoundClick();
}

void BasicButton::PlaySoundClick() {
    if (_sound)
        _sound();
    else if (Game::Sound)
        Game::Sound->PlayBasicButtonClick();
}

// --- Waiting for a second tap ---

void BasicButton::ResetDoubleClick() {
    _doubleClickWait.Kill();
}

bool BasicButton::SecondTapCame() {
    if (!_doubleClickWait.Active()) return false;
    // The wait is used up here, so a third tap counts as a first one again.
    ResetDoubleClick();
    return true;
}

FloatingText* BasicButton::AskForSecondTap(const std::optional<std::string>& text) {
    PlaySoundClick();
    FloatingText* asking =
        FloatingText::SpawnIn(Owner(), text, false, &Game::BaseTemplates->TemplateSecondTap);
    // The text stands above the button, so that the button's caption stays readable.
    if (asking) asking->Owner()->SetLocalPosition({0, Owner()->OwnRect().Top()});
    // The call itself does nothing; only whether it is still active matters. With a delay of 2
    // seconds, a tap after 1.5 seconds confirms, and one after 2.5 seconds asks again. The time is
    // unscaled, so the game's time scale doesn't change it.
    _doubleClickWait = DelayedCall::Tied(this, DOUBLE_CLICK_DELAY, [] {}).Unscaled();
    return asking;
}

void BasicButton::ListenForTaps(Counted* owner, Action tap) {
    // The former tap listener must go first, or one tap would be handled twice. A null owner is
    // replaced by the button itself.
    _doubleClick.End();
    _doubleClick = onClick().Add(owner ? owner : this, std::move(tap));
    _doubleClick.Tie(this);
}

void BasicButton::SetOnDoubleClick(Counted* owner, Action callback, std::optional<std::string> text) {
    SetOnClickAndDoubleClick(owner, {}, std::move(callback), std::move(text));
}

void BasicButton::SetOnClickAndDoubleClick(Counted* owner, std::function<void(FloatingText*)> onFirstClick,
                                           Action onDoubleClick, std::optional<std::string> text) {
    RemoveOnClick();
    ListenForTaps(owner, [=, this] {
        if (!SecondTapCame()) {
            FloatingText* asking = AskForSecondTap(text);
            // `asking` is null if the text couldn't be shown, so the callback must allow for that.
            if (onFirstClick) onFirstClick(asking);
            return;
        }
        if (onDoubleClick) onDoubleClick();
        OnDoubleClickButton.Raise();
    });
}

void BasicButton::SetOnDoubleDownCallback(Counted* owner, Action callback) {
    _doubleDown.End();
    if (callback) _doubleDown = OnDoubleDownCallback.Add(owner ? owner : this, std::move(callback));
    // The action itself runs from `OnPointerDown`, while the wait is active. The click at the
    // release of that same press then only ends the wait, instead of asking once more.
    ListenForTaps(owner, [this] {
        if (!SecondTapCame()) AskForSecondTap({});
    });
}

// --- State ---

void BasicButton::SetLock(bool locked, bool touchable) {
    if (_locked == locked) return;
    _locked = locked;
    // Remembered for `AppearDisappear`, which restores it when the button is shown. A value given
    // to `SetTouchable` alone isn't remembered.
    _touchableWhenSeen = !locked || touchable;
    SetTouchable(_touchableWhenSeen);
    if (Owner()) Utils::SetEnabled(Owner(), !locked, NeedAlphaOnDisabled, !Owner()->Active());
    OnLockChanged();
}

void BasicButton::SetTouchable(bool touchable) {
    _touchable = touchable;
    // `OnCreated` hasn't run yet if the button was never active.
    if (!button && Owner()) button = Get<::Button>();
    if (button) button->SetInteractable(touchable);
}

void BasicButton::SetVisible(bool visible) {
    _isVisible = visible;
    AppearDisappear(visible);
}

void BasicButton::ShowEffect() {
    // This must come before `SetEffect`, because `SetVisible` also switches the effect off.
    SetVisible(true);
    SetEffect(true);
}

void BasicButton::AppearDisappear(bool appear, bool needEffect, float duration) {
    if (!Owner()) return;
    // A fade that is still running would raise the alpha again after the button is hidden.
    _appearTween.Kill();
    SetTouchable(appear && _touchableWhenSeen);
    Owner()->SetActive(appear);
    SetEffect(needEffect && appear);
    if (!group) return;
    // Hiding takes effect at once and leaves the alpha at 0, from which the next appearance fades
    // in.
    if (appear)
        _appearTween = FadeTween(group.Get(), 1, duration).Ease(Easing::InSine);
    else
        group->alpha = 0;
}

void BasicButton::SetEffect(bool appear) {
    if (!effect) return;
    effect->Owner()->SetActive(appear);
    if (appear) effect->Play();
}

// --- Movement ---

TweenSequence BasicButton::Wobble(std::initializer_list<Vector2> scales, float seconds) {
    selectTween.Kill();
    // Two tweens must not set the same scale at once.
    _pressTween.Pause();
    TweenSequence wobble(Owner());
    // Each scale is a factor of `_baseScale`: with a base of 2, a factor of 0.95 gives 1.9. A list
    // should end with {1, 1} to leave the button at its normal size.
    for (const Vector2 scale : scales)
        wobble.Append(
            ScaleTween(Owner(), {_baseScale.x * scale.x, _baseScale.y * scale.y, _baseScale.z}, seconds));
    selectTween = wobble;
    return wobble;
}

void BasicButton::OnSelectAnimation() {
    if (Owner()) Wobble({{0.95f, 1.01f}, {1.05f, 0.9f}, {0.95f, 1.01f}, {1, 1}}, StepTime);
}

void BasicButton::StartBlinkAnimation(float duration) {
    // Four steps share the duration, so 0.6 seconds gives 0.15 seconds for each.
    if (Owner()) Wobble({{0.95f, 1.01f}, {1, 1}, {1.05f, 0.9f}, {1, 1}}, duration / 4).Loops(Tween::Endless);
}

void BasicButton::StartGrowAnimation() {
    if (Owner()) Wobble({{1.05f, 1.05f}, {1, 1}}, 0.5f).Loops(Tween::Endless);
}

void BasicButton::SetInviteAnim(bool active) {
    StopAnim();
    // Killing the tween leaves the scale wherever the wobble had brought it, so it is put back.
    SetBaseScale();
    if (active) StartBlinkAnimation(0.6f);
}

void BasicButton::OnPressAnimationStart() {
    if (!Owner()) return;
    selectTween.Pause(); // the animation goes on if the press doesn't become a click
    // The tween is kept after its end, so that later presses can replay it and
    // `OnPressAnimationFinished` can rewind it to the normal size.
    if (!_pressTween.Active())
        _pressTween =
            ScaleTween(Owner(), {_baseScale.x * scaleX, _baseScale.y * scaleY, _baseScale.z}, StepTime)
                .From(_baseScale)
                .KeepAfterEnd();
    _pressTween.Replay();
}

void BasicButton::OnPressAnimationFinished() {
    _pressTween.Rewind();
    selectTween.Play();
}

void BasicButton::SetBaseScale() {
    if (Owner()) Owner()->SetScale(_baseScale);
}

// --- Rewards that fly to this button ---

void BasicButton::SetDropParticles(ParticleSystem* particles) {
    dropParticleSystem = particles;
}

void BasicButton::OnItemDropArrival() {
    if (dropParticleSystem) {
        Object* particles = dropParticleSystem->Owner();
        // Particles that are already showing aren't restarted when more rewards land.
        if (!particles->ActiveSelf()) {
            particles->SetActive(true);
            dropParticleSystem->Clear();
            dropParticleSystem->Play();
        }
        // Each arrival restarts the time until the particles are hidden. Arrivals at 0 and 0.6
        // seconds hide them at 1.6 seconds.
        _stopParticles.Kill();
        _stopParticles = DelayedCall::Tied(this, animDropParticleTime, [this] {
            if (dropParticleSystem) dropParticleSystem->Owner()->SetActive(false);
        });
    }
    OnSelectAnimation();
}

Vector3 BasicButton::GetPositionGlobal() const {
    return ItemDropLocalPos ? ItemDropLocalPos->Position() : Owner()->Position();
}
