#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Object.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/TweenSequence.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/hud/IItemDropAnimated.h"

#include <functional>
#include <optional>
#include <string>

class Button;
class CanvasGroup;
class FloatingText;
class ParticleSystem;
struct AdOptions;
enum class UserAdType : std::int32_t;

/// The one button of the interface. It squashes under the finger and wobbles when let go, can be locked,
/// faded away, made to draw attention, and can ask for a second tap. Clicks come from the engine's Button
/// beside it; without one it makes them itself.
class BasicButton : public Component, public PressHandler, public CrossHandler, public IItemDropAnimated {
    COMPONENT(BasicButton, Component)
public:
    static constexpr float DOUBLE_CLICK_DELAY = 2;
    static constexpr float animDropParticleTime = 1;

    bool NeedAlphaOnDisabled = false;
    bool NeedAnimateOnClick = true;
    bool NeedAnimateOnUnPress = true;
    /// Where rewards aim, when not at the button's own middle.
    Ref<Object> ItemDropLocalPos;

    // --- Clicks ---

    Event<>& onClick();
    /// Makes (owner, action), or a function without captures, the only one that hears of clicks.
    template <class... Args>
    void SetOnClick(Args&&... ownerAndAction) {
        RemoveOnClick();
        onClick().Add(std::forward<Args>(ownerAndAction)...);
    }
    void RemoveOnClick() { onClick().RemoveAll(); }

    /// On every press that is taken.
    Event<> OnDownCallback;
    /// Like SetOnClick, for presses.
    template <class... Args>
    void SetOnDownCallback(Args&&... ownerAndAction) {
        OnDownCallback.RemoveAll();
        OnDownCallback.Add(std::forward<Args>(ownerAndAction)...);
    }
    Event<> OnDoubleClickButton;
    /// On a press while a second tap is awaited.
    Event<> OnDoubleDownCallback;

    using Action = std::function<void()>;
    /// The first tap shows a text that asks for the second one; no text: the usual one.
    void SetOnDoubleClick(Counted* owner, Action callback, std::optional<std::string> text = {});
    /// The first tap does something too, and may fill in the text that appears.
    void SetOnClickAndDoubleClick(Counted* owner, std::function<void(FloatingText*)> onFirstClick,
                                  Action onDoubleClick, std::optional<std::string> text = {});
    /// Keeps the other listeners; the second press already counts, not its release.
    void SetOnDoubleDownCallback(Counted* owner, Action callback);
    void ResetDoubleClick();

    // --- For an advert that gives a reward: the button is there only while one can be had ---

    enum class AdButtonState { None = 0, Hidden = 1, Loading = 2, Active = 3 };
    /// Looks every second whether the advert is there. `canShowReward` may hide the button all the same.
    void SetupAdRewardButton(UserAdType t, Counted* owner, std::function<void(const AdOptions&)> onRewardDone,
                             Action onFail = {}, std::function<bool()> canShowReward = {});
    void StopRewardAdButton();

    // --- State ---

    bool Locked() const { return _locked; }
    /// Greys the button; it may still take touches. A second call with the same `locked` changes nothing.
    void SetLock(bool locked, bool touchable = false);
    bool Enabled() const { return !_locked; }
    void SetEnabled(bool enabled) { SetLock(!enabled); }
    bool Touchable() const { return _touchable; }
    void SetTouchable(bool touchable);
    /// Asked at each press. While the button has no answer, a press makes no sound and no movement. The
    /// listeners of the click are still called.
    void AnswersOnlyWhile(std::function<bool()> hasAnswer) { _hasAnswer = std::move(hasAnswer); }

    bool IsVisible() const { return _isVisible; }
    void SetVisible(bool visible);
    /// Takes the button away at once, or fades it in.
    void AppearDisappear(bool appear, bool needEffect = false, float duration = 0.25f);
    void ShowEffect();
    void SetEffect(bool appear);

    // --- Movement ---

    virtual void OnSelectAnimation();
    virtual void OnPressAnimationStart();
    virtual void OnPressAnimationFinished();
    /// These two go on until StopAnim.
    virtual void StartBlinkAnimation(float duration);
    virtual void StartGrowAnimation();
    void StopAnim() { selectTween.Kill(); }
    /// A pulse that asks to be pressed.
    void SetInviteAnim(bool active);
    void SetBaseScale();

    /// In place of the usual click.
    void SetSound(Counted* owner, Action sound) { _sound = TweenCallback(owner, std::move(sound)); }
    void PlaySoundClick();

    ::CanvasGroup* Group() const { return group; }
    ParticleSystem* Effect() const { return effect; }
    void SetDropParticles(ParticleSystem* particles);

    void OnItemDropArrival() override;
    Vector3 GetPositionGlobal() const override;

    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;
    void OnPointerEnter(const PointerEvent&) override;
    void OnPointerExit(const PointerEvent&) override;

    void OnCreated() override;
    void OnDisabled() override { SetEffect(false); }
    void OnDestroyed() override { selectTween.Kill(); }

protected:
    virtual void OnAwake() {}
    virtual void OnLockChanged() {}
    /// A sequence of sizes, as shares of the one at rest, each taking so many seconds.
    TweenSequence Wobble(std::initializer_list<Vector2> scales, float seconds);

    Tween selectTween;

private:
    /// Shows the text and waits for the second tap; gives the text.
    FloatingText* AskForSecondTap(const std::optional<std::string>& text);
    bool SecondTapCame();
    void ListenForTaps(Counted* owner, Action tap);

    Ref<::Button> button;
    Ref<ParticleSystem> effect;
    Ref<ParticleSystem> dropParticleSystem;
    Ref<CanvasGroup> group;
    float scaleX = 0.95f;
    float scaleY = 0.95f;

    Event<> _ownClick;
    Subscription _doubleClick;
    Subscription _doubleDown;
    DelayedCall _doubleClickWait;
    Subscription _adUpdate;
    AdButtonState _adState = AdButtonState::None;
    bool _locked = false;
    bool _touchable = true;
    bool _touchableWhenSeen = true; ///< a locked button that comes back stays locked
    bool _isVisible = true;
    Vector3 _baseScale{1, 1, 1};
    Tween _appearTween;
    Tween _pressTween;
    TweenCallback _sound;
    std::function<bool()> _hasAnswer;
    bool _wasPointerDown = false;
    bool _wasPointerExit = false;
    DelayedCall _stopParticles;
};
