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

/// The base of every window: it comes up, lets itself be used, steps back while another lies over it, and
/// goes. It sits on the root of a window's template, beside a CanvasGroup; the direct child "Content" is what
/// pops up. An Animator beside it plays "Open" and "Close" in place of the usual movements.
///
/// Windows are opened by their own `Of`, which calls WindowsController::ScreenChange. That may be refused,
/// and then `Of` gives null: for whoever waits, no window is a closed window. See WhenClosed.
class AbstractWindow : public Component {
    COMPONENT(AbstractWindow, Component)
public:
    static constexpr float CLOSE_ANIM_DURATION = 0.23f;
    static constexpr float MINIMIZE_TIME = 0.25f;

    /// The window's end, also when there is no window: resolved at once for null.
    static Promise<> WhenClosed(const AbstractWindow* window);

    Observable<bool> CanClose{true};
    bool CanCloseByBackButton = true;
    /// Resolved when the window begins to close; it is seen for a moment longer.
    const Promise<> ClosePromise = Promise<>::Pending();
    const Promise<> OpenAnimEndPromise = Promise<>::Pending();
    Ref<WindowsController> Controller;
    Json::Map AdditionalLogParams;
    Event<AbstractWindow*> onCloseEvent;
    Observable<bool> IsMinimized;

    bool IsOpening() const { return _isOpening; }
    bool IsClosing() const { return _isClosing; }
    /// What pops up; null when the template has none.
    Object* Content() const;

    /// What analytics hear of this window.
    virtual ServerLogsParams LogParams() const;
    virtual void SetAdditionalLogParams(const Json::Map& params);
    virtual std::string ClassName() const { return Class().Name(); }

    /// The device's back key.
    virtual void Back();
    virtual void Close();
    /// Now, or as soon as the window may close.
    void CloseWhenCan();
    /// Now, whatever the window would rather do first.
    virtual void ForceClose();

    /// Fades out under another window, and back in.
    virtual Promise<> Minimize();
    virtual Promise<> Maximize();

    void OnCreated() final;
    /// Brings the window up; runs after its opener has set it up. Windows have OnAwake and OnWindowStart.
    void OnStart() final;
    void OnDestroyed() override;

protected:
    virtual bool AnimationOnAppear() const { return _animationOnAppear; }
    virtual bool AnimationOnDisappear() const { return _animationOnDisappear; }
    virtual TweenSequence GetAppearAnimation();
    virtual TweenSequence GetCloseAnimation();
    /// The usual way up: the content pops, everything fades in.
    static TweenSequence GetScaleAppearAnimation(Object* content, Object* window, CanvasGroup* group);

    // --- For windows of their own kind; the base does what is said here, or nothing ---

    virtual void OnAwake() {}
    virtual void OnWindowStart() { OnShowPlaySound(); }
    virtual void OnAnimationEnd();
    /// It has come up.
    virtual void OnShow() {}
    virtual void OnBeforeClose() {}
    virtual void OnHideStart() {}
    virtual void OnClose() {}
    virtual void OnHideEnd(); ///< destroys it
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
