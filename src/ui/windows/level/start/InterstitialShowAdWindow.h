#pragma once

#include "net/operations/AdOptions.h"
#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Item;
class Text;
class UIChipView;
enum class UserAdType : std::int32_t;

/// Announces an advert on the loading screen. Counts down a few seconds, and then plays the advert, unless
/// the player declines before that.
class InterstitialShowAdWindow : public AbstractWindow {
    COMPONENT(InterstitialShowAdWindow, AbstractWindow)
public:
    /// Resolved with the advert after the player has watched it and it was reported. Resolved with null if
    /// the window closes in any other way.
    using Result = Promise<std::shared_ptr<AdOptions>>;

    void OnDestroyed() override;

protected:
    Result Init(const std::string& title, const std::string& main, UserAdType adType, float showTime);
    void OnClose() override { _closeResult.ResolveOnce(nullptr); }

private:
    static constexpr float TIME_INTERVAL = 0.5f;

    void UpdateTimer();
    Promise<> ShowAd();
    void Decline();
    void CloseManual() { ForceClose(); }

    Ref<Text> _titleText, _mainText, _timerText;
    Ref<ButtonText> _closeButton;

    UserAdType _adType{};
    float _timeLeft = 0;
    bool _advertStarted = false;
    Subscription _timerSubscribe;
    const Result _closeResult = Result::Pending();
};

/// Announces an advert for which the player gets a booster, and shows this booster.
class InterstitialBoostShowAdWindow : public InterstitialShowAdWindow {
    COMPONENT(InterstitialBoostShowAdWindow, InterstitialShowAdWindow)
public:
    static Result Of(const std::string& title, const std::string& main, UserAdType adType,
                     const Item* boostItem, float showTime);

private:
    Ref<UIChipView> _chipView;
};
