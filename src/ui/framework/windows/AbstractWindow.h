#pragma once

#include "engine/core/Observable.h"
#include "engine/core/Promise.h"
#include "engine/data/Json.h"
#include "engine/scene/Object.h"
#include "engine/time/TweenSequence.h"

class Animator;
class CanvasGroup;
class ServerLogsParams;
class WindowsController;

/// The base class of all windows. It opens and closes a window with an animation, and can hide it while
/// another one lies over it. The component sits on the root of a window's template, beside a CanvasGroup. The
/// direct child "Content" pops up when the window opens. If the root has an Animator, its animations "Open"
/// and "Close" replace the usual ones.
///
/// A window class usually has a function `Of` that opens the window by WindowsController::ScreenChange.
/// `ScreenChange` returns null if the window is refused.
class AbstractWindow : public Component {
    COMPONENT(AbstractWindow, Component)
public:
    static constexpr float CLOSE_ANIM_DURATION = 0.23f;
    static constexpr float MINIMIZE_TIME = 0.25f;

    /// The window's `ClosePromise`, or a resolved promise if `window` is null.
    static Promise<> WhenClosed(const AbstractWindow* window);

    Observable<bool> CanClose{true};
    bool CanCloseByBackButton = true;
    /// Settled when the window closes, without waiting for its closing animation. Some windows can reject it,
    /// such as TryAgainWindow.
    const Promise<> ClosePromise = Promise<>::Pending();
    const Promise<> OpenAnimEndPromise = Promise<>::Pending();
    Ref<WindowsController> Controller;
    Json::Map AdditionalLogParams;
    Event<AbstractWindow*> onCloseEvent;
    Observable<bool> IsMinimized;

    bool IsOpening() const { return _isOpening; }
    bool IsClosing() const { return _isClosing; }
    /// The child that pops up when the window opens; null if the template has none.
    Object* Content() const;

    /// The parameters with which ServerLogs reports that this window opens or closes.
    virtual ServerLogsParams LogParams() const;
    virtual void SetAdditionalLogParams(const Json::Map& params);
    virtual std::string ClassName() const { return Class().Name(); }

    /// Reacts to the device's back key. By default, calls `Close` unless input is locked.
    virtual void Back();
    virtual void Close();
    /// Calls `Close` as soon as `CanClose` is true.
    void CloseWhenCan();
    /// Closes the window at once, even if `CanClose` is false.
    virtual void ForceClose();

    /// Fades the window out without closing it. `Maximize` fades it in again.
    virtual Promise<> Minimize();
    virtual Promise<> Maximize();

    void OnCreated() final;
    /// Plays the opening animation. Runs after the window's opener has set the window up. Derived classes
    /// override `OnAwake` and `OnWindowStart` instead.
    void OnStart() final;
    void OnDestroyed() override;

protected:
    virtual bool AnimationOnAppear() const { return _animationOnAppear; }
    virtual bool AnimationOnDisappear() const { return _animationOnDisappear; }
    virtual TweenSequence GetAppearAnimation();
    virtual TweenSequence GetCloseAnimation();
    /// Creates the usual opening animation: the content grows while the whole window fades in.
    static TweenSequence GetScaleAppearAnimation(Object* content, Object* window, CanvasGroup* group);

    // --- Functions that derived windows can override ---

    virtual void OnAwake() {}
    virtual void OnWindowStart() { OnShowPlaySound(); }
    virtual void OnAnimationEnd();
    /// Called when the window has finished opening.
    virtual void OnShow() {}
    virtual void OnBeforeClose() {}
    virtual void OnHideStart() {}
    virtual void OnClose() {}
    virtual void OnHideEnd(); ///< destroys the window after its closing animation
    virtual void OnShowPlaySound();
    virtual void OnHidePlaySound() {}
    virtual void SetInteractiveState(bool interactive);

    Ref<Animator> animatorController;
    Ref<CanvasGroup> canvasGroup;

private:
    void StartHide();
    Promise<> FadeTo(float alpha);

    bool _animationOnAppear = true;
    bool _animationOnDisappear = true;
    bool _isOpening = false;
    bool _isClosing = false;
    mutable Ref<Object> _content;
    Subscription _closeObserver;
    Tween _appearAnimTween;
    Tween _minimizeTween;
};
