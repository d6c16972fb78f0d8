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

/// The interface's standard button. If its object also has the engine's `Button`, clicks come from that one;
/// otherwise this component raises them itself.
class BasicButton : public Component, public PressHandler, public CrossHandler, public IItemDropAnimated {
    COMPONENT(BasicButton, Component)
public:
    static constexpr float DOUBLE_CLICK_DELAY = 2;
    static constexpr float animDropParticleTime = 1;

    bool NeedAlphaOnDisabled = false;
    bool NeedAnimateOnClick = true;
    bool NeedAnimateOnUnPress = true;
    /// The object to which rewards fly that land on this button. Null for the button's own position.
    Ref<Object> ItemDropLocalPos;

    // --- Clicks ---

    Event<>& onClick();
    /// Removes all listeners of clicks and adds this one: an owner and its action, or a function without
    /// captures.
    template <class... Args>
    void SetOnClick(Args&&... ownerAndAction) {
        RemoveOnClick();
        onClick().Add(std::forward<Args>(ownerAndAction)...);
    }
    void RemoveOnClick() { onClick().RemoveAll(); }

    /// Raised when the finger or mouse presses the button. Not raised while the button can't be used.
    Event<> OnDownCallback;
    /// Removes all listeners of presses and adds this one, like `SetOnClick` for clicks.
    template <class... Args>
    void SetOnDownCallback(Args&&... ownerAndAction) {
        OnDownCallback.RemoveAll();
        OnDownCallback.Add(std::forward<Args>(ownerAndAction)...);
    }
    Event<> OnDoubleClickButton;
    /// Raised when the button is pressed while it waits for a second tap.
    Event<> OnDoubleDownCallback;

    using Action = std::function<void()>;
    /// Calls the action only at a second tap. The first tap shows a text that asks for the second one;
    /// without `text`, that is the usual sentence.
    void SetOnDoubleClick(Counted* owner, Action callback, std::optional<std::string> text = {});
    /// Like `SetOnDoubleClick`, but the first tap also calls `onFirstClick`, which can change the text that
    /// appears.
    void SetOnClickAndDoubleClick(Counted* owner, std::function<void(FloatingText*)> onFirstClick,
                                  Action onDoubleClick, std::optional<std::string> text = {});
    /// Calls the action when the finger touches the button for the second time, without waiting for the
    /// release.
    void SetOnDoubleDownCallback(Counted* owner, Action callback);
    void ResetDoubleClick();

    // --- A button that shows an advert for a reward ---

    enum class AdButtonState { None = 0, Hidden = 1, Loading = 2, Active = 3 };
    /// Makes this a button that shows an advert of type `t`. Calls `onRewardDone` if the player has earned
    /// the reward, and otherwise `onFail`. If the reward comes late, `onRewardDone` can still follow. The
    /// button is hidden while AdvertisingController::IsRewardAvailable or `canShowReward` returns false.
    void SetupAdRewardButton(UserAdType t, Counted* owner, std::function<void(const AdOptions&)> onRewardDone,
                             Action onFail = {}, std::function<bool()> canShowReward = {});
    void StopRewardAdButton();

    // --- State ---

    bool Locked() const { return _locked; }
    /// Locks the button and greys it, or unlocks it. With `touchable`, a locked button still takes clicks.
    /// Does nothing if `locked` is its present state, even if `touchable` differs.
    void SetLock(bool locked, bool touchable = false);
    bool Enabled() const { return !_locked; }
    void SetEnabled(bool enabled) { SetLock(!enabled); }
    bool Touchable() const { return _touchable; }
    void SetTouchable(bool touchable);
    /// Sets a condition that is checked at each press. While it is false, this component ignores presses.
    /// Listeners of the engine's `Button` are still called.
    void AnswersOnlyWhile(std::function<bool()> hasAnswer) { _hasAnswer = std::move(hasAnswer); }

    bool IsVisible() const { return _isVisible; }
    void SetVisible(bool visible);
    /// Shows or hides the button. If it has a CanvasGroup, it fades in over `duration` seconds. With
    /// `needEffect`, its particle effect is played when it appears.
    void AppearDisappear(bool appear, bool needEffect = false, float duration = 0.25f);
    void ShowEffect();
    void SetEffect(bool appear);

    // --- Movement ---

    virtual void OnSelectAnimation();
    virtual void OnPressAnimationStart();
    virtual void OnPressAnimationFinished();
    /// `StartBlinkAnimation` and `StartGrowAnimation` play a repeated animation, which `StopAnim` ends.
    virtual void StartBlinkAnimation(float duration);
    virtual void StartGrowAnimation();
    void StopAnim() { selectTween.Kill(); }
    /// Starts or stops a repeated wobble that invites the player to press the button.
    void SetInviteAnim(bool active);
    void SetBaseScale();

    /// Replaces the usual sound of a click.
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
    /// Scales the button in steps of `seconds` each. The scales are factors of its normal size.
    TweenSequence Wobble(std::initializer_list<Vector2> scales, float seconds);

    Tween selectTween;

private:
    /// Shows a text that asks for a second tap, and starts the time in which that tap must come. Returns the
    /// text; null if it can't be shown.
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
    /// True if the button becomes touchable when it appears.
    bool _touchableWhenSeen = true;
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
