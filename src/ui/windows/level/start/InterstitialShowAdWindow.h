#pragma once

#include "net/operations/AdOptions.h"
#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Item;
class Text;
class UIChipView;
enum class UserAdType : std::int32_t;

/// Counts down a few seconds and then plays an advert by itself, unless the player declines first. It lies
/// over the loading screen.
class InterstitialShowAdWindow : public AbstractWindow {
    COMPONENT(InterstitialShowAdWindow, AbstractWindow)
public:
    /// The advert, once it was watched and reported; null however else the window ends.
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

/// The advert is for a booster, which it shows.
class InterstitialBoostShowAdWindow : public InterstitialShowAdWindow {
    COMPONENT(InterstitialBoostShowAdWindow, InterstitialShowAdWindow)
public:
    static Result Of(const std::string& title, const std::string& main, UserAdType adType,
                     const Item* boostItem, float showTime);

private:
    Ref<UIChipView> _chipView;
};
