/*
 * Runs a window's life from its first frame to its destruction. `OnStart` picks an Animator, a
 * tween or no animation, and these paths lead to `OnAnimationEnd`, which tells the subclass that
 * the window is open. `Close` informs the controller, starts the hiding and settles `ClosePromise`
 * while the window may still be fading; `OnHideEnd` destroys it afterwards. The flags `_isOpening`
 * and `_isClosing` keep both ends from running twice, although several callers can trigger them.
 * Minimizing leaves the window alive and works on its opacity and touch handling.
 */
#include "ui/framework/windows/AbstractWindow.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/PopupData.h"
#include "engine/anim/Animator.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Pointer.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/AnimationControllerFactory.h"
#include "net/ServerLogsParams.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(AbstractWindow, FIELD(CanCloseByBackButton), KEY("AnimationOnAppear", _animationOnAppear),
                 KEY("AnimationOnDisappear", _animationOnDisappear));

static constexpr float OpenTime = 0.25f;
/// The easing curve with which a window fades out. It is slow at first, so that the menu doesn't flash up
/// before the next window has faded in.
static constexpr auto WayOut = Easing::InCubic;

Promise<> AbstractWindow::WhenClosed(const AbstractWindow* window) {
    return window ? window->ClosePromise : Promise<>::Resolved();
}

Object* AbstractWindow::Content() const {
    // Looked up on first use and then kept. While there is no such child, each call searches
    // again.
    if (!_content) _content = Owner()->Find("Content");
    return _content;
}

ServerLogsParams AbstractWindow::LogParams() const {
    ServerLogsParams params = ServerLogsParams::OfWindow(this).AddCustomParams(AdditionalLogParams);
    if (auto* eventWindow = dynamic_cast<const IEventWindow*>(this)) params.AddEvent(eventWindow->Event());
    if (auto* offerWindow = dynamic_cast<const IOfferWindow*>(this)) params.AddOffer(offerWindow->Offer());
    return params;
}

void AbstractWindow::SetAdditionalLogParams(const Json::Map& params) {
    // Overwrites parameters with the same key and keeps the others.
    for (const auto& [key, value] : params) AdditionalLogParams[key] = value;
}

void AbstractWindow::OnCreated() {
    animatorController = Get<Animator>();
    canvasGroup = Get<CanvasGroup>();
    OnAwake();
}

void AbstractWindow::OnStart() {
    OnWindowStart();
    Pointer::IgnoreTapsOnUnread();
    // Must be set before any path reaches `OnAnimationEnd`, which does nothing while this is
    // false.
    _isOpening = true;
    // A window that another one covered before its first frame must not appear now.
    if (!AnimationOnAppear() || !Content() || IsMinimized) return OnAnimationEnd();

    SetInteractiveState(false);
    if (animatorController) {
        AnimationControllerFactory::CreateAnimationController(Owner())
            ->Play("Open")
            .Then(this, [this] { SetInteractiveState(true); })
            .Finally(this, [this] { OnAnimationEnd(); });
        return;
    }
    TweenSequence opening = GetAppearAnimation();
    opening.AppendCall(this, [this] {
        SetInteractiveState(true);
        OnAnimationEnd();
    });
    opening.OnEnd(this, [this] { OnAnimationEnd(); }); // also runs if the opening animation is killed halfway
    _appearAnimTween = opening;
}

void AbstractWindow::OnDestroyed() {
    _appearAnimTween.Kill();
}

void AbstractWindow::OnAnimationEnd() {
    // The animation's last step and its end handler can both arrive here, and the second call
    // returns. The flag is cleared last, so `IsOpening()` is still true within `OnShow`.
    if (!_isOpening) return;
    OpenAnimEndPromise.ResolveOnce();
    OnShow();
    _isOpening = false;
}

TweenSequence AbstractWindow::GetAppearAnimation() {
    return GetScaleAppearAnimation(Content(), Owner(), canvasGroup);
}

TweenSequence AbstractWindow::GetScaleAppearAnimation(Object* content, Object* window, CanvasGroup* group) {
    // Set at once rather than by the tween, so that the content starts from nothing and isn't left
    // at full size.
    content->SetScale(0);
    TweenSequence opening(window);
    opening.Append(ScaleTween(content, 1, OpenTime).Ease(Easing::OutBack).Tie(window));
    opening.Join(FadeTween(content->GetOrAdd<CanvasGroup>(), 1, OpenTime));
    if (group) opening.Join(FadeTween(group, 1, OpenTime).From(0.f).Ease(Easing::OutQuart));
    return opening;
}

TweenSequence AbstractWindow::GetCloseAnimation() {
    TweenSequence closing(Owner());
    if (canvasGroup)
        closing.Append(FadeTween(canvasGroup.Get(), 0, CLOSE_ANIM_DURATION).Ease(WayOut));
    else
        closing.Append(ScaleTween(Owner(), 0, CLOSE_ANIM_DURATION));
    return closing;
}

void AbstractWindow::Back() {
    if (!Game::Locker || !Game::Locker->IsLocked) Close();
}

void AbstractWindow::Close() {
    if (!CanClose || _isClosing) return;
    // Set before any callback runs, so that a handler that calls `Close` again returns at once.
    _isClosing = true;
    // Hiding without an animation destroys the owner within `StartHide`, yet the calls after it
    // still use this window.
    const Keep<AbstractWindow> keep(this);
    if (WindowsController* controller = Controller ? Controller : Game::Windows)
        controller->RemoveFromController(this);
    OnBeforeClose();
    StartHide();
    OnClose();
    onCloseEvent.Raise(this);
    ClosePromise.ResolveOnce();
}

void AbstractWindow::CloseWhenCan() {
    // Drops an earlier wait, so that repeated calls leave one subscription at most.
    _closeObserver.End();
    if (CanClose) return Close();
    _closeObserver = CanClose.SubscribeChanges(this, [this](bool can) {
        if (!can) return;
        _closeObserver.End();
        Close();
    });
}

void AbstractWindow::ForceClose() {
    // If `CloseWhenCan` is waiting, this change may already close the window; the `Close` below
    // then returns early.
    CanClose = true;
    Close();
}

void AbstractWindow::StartHide() {
    OnHideStart();
    SetInteractiveState(false);
    if (canvasGroup) canvasGroup->blocksTouches = false;
    Pointer::IgnoreSecondTap();
    OnHidePlaySound();
    if (!AnimationOnDisappear()) return OnHideEnd();
    // An Animator without states has nothing to play, so such a window closes by the tween.
    if (animatorController && animatorController->HasStates()) {
        AnimationControllerFactory::CreateAnimationController(Owner())->Play("Close").Finally(
            this, [this] { OnHideEnd(); });
        return;
    }
    GetCloseAnimation().AppendCall(this, [this] { OnHideEnd(); });
}

void AbstractWindow::OnHideEnd() {
    if (Owner()) Owner()->Destroy();
}

void AbstractWindow::OnShowPlaySound() {
    if (Game::Sound) Game::Sound->PlayWindowAppear();
}

void AbstractWindow::SetInteractiveState(bool interactive) {
    if (canvasGroup) canvasGroup->interactable = interactive;
}

Promise<> AbstractWindow::Minimize() {
    if (_isClosing) return Promise<>::Resolved();
    if (canvasGroup) canvasGroup->blocksTouches = false;
    IsMinimized = true;
    // False only before `OnStart`. Such a window becomes transparent at once, so `FadeTo` has
    // nothing left to do and it never flashes up.
    const bool wasSeen = _isOpening || !OpenAnimEndPromise.IsPending();
    if (canvasGroup && !wasSeen) canvasGroup->alpha = 0;
    return FadeTo(0);
}

Promise<> AbstractWindow::Maximize() {
    // A window that is already closing must not catch touches again.
    if (canvasGroup) canvasGroup->blocksTouches = !_isClosing;
    IsMinimized = false;
    return FadeTo(1);
}

Promise<> AbstractWindow::FadeTo(float alpha) {
    _minimizeTween.Kill();
    // During the opening, an equal alpha may be just a passing value of the opening tween, so the
    // fade is started anyway.
    if (!canvasGroup || (canvasGroup->alpha == alpha && !_isOpening)) return Promise<>::Resolved();
    const Promise<> faded = Promise<>::Pending();
    _minimizeTween = FadeTween(canvasGroup.Get(), alpha, MINIMIZE_TIME)
                         .Ease(alpha > 0 ? Easing::Linear : WayOut)
                         .OnComplete(this, [end = Settler(faded)] { end->ResolveOnce(); });
    return faded;
}
