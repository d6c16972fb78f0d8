/*
 * Announces an advert with a countdown, plays it when the time is up and reports the outcome
 * through one promise. `Init` fills the window and starts the ticks; `UpdateTimer` shows the
 * remaining seconds and finally calls `ShowAd`, unless `Decline` has closed the window before.
 * Several paths can settle the promise, so they use `ResolveOnce` and the first one wins.
 */
#include "ui/windows/level/start/InterstitialShowAdWindow.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "platform/adverts/AdvertisingController.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/UserData.h"
#include "profile/adverts/UserAds.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/UIChipView.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/level/HUDLoadingScreen.h"

COMPONENT_FIELDS(InterstitialShowAdWindow, FIELD(_titleText), FIELD(_mainText), FIELD(_timerText),
                 FIELD(_closeButton));
COMPONENT_FIELDS(InterstitialBoostShowAdWindow, FIELD(_chipView));

// The constant exists for its initializer, which registers this window as the answer to the
// loading screen's offer during static initialization.
static const bool KNOWN = HUDLoadingScreen::OfferAdvert.Answer([](UserAdType point, Item* boost) {
    return InterstitialBoostShowAdWindow::Of(Game::Localize("watch_boost"), "", point, boost,
                                             Game::Settings->RewardedInterstitialWaitTime);
});

InterstitialShowAdWindow::Result InterstitialBoostShowAdWindow::Of(const std::string& title,
                                                                   const std::string& main, UserAdType adType,
                                                                   const Item* boostItem, float showTime) {
    // This null answer stands if `setUp` is not run. `setUp` captures locals by reference, so it
    // must run before `ScreenChange` returns.
    Result result = Result::Resolved(nullptr);
    const auto setUp = [&](InterstitialBoostShowAdWindow* window) {
        window->_chipView->SetItem(boostItem);
        result = window->Init(title, main, adType, showTime);
    };
    Game::Windows->ScreenChange<InterstitialBoostShowAdWindow>(OtherWindows::Stay, setUp);
    return result;
}

InterstitialShowAdWindow::Result InterstitialShowAdWindow::Init(const std::string& title,
                                                                const std::string& main, UserAdType adType,
                                                                float showTime) {
    CanClose = false;
    _adType = adType;
    _timeLeft = showTime;
    _titleText->Set(title);
    _mainText->Set(main);
    _mainText->Owner()->SetActive(!main.empty());
    _closeButton->SetText(Game::Localize("no_ths"));
    _closeButton->SetOnClick(this, &InterstitialShowAdWindow::Decline);
    _timerSubscribe = Utils::ForEachTime(TIME_INTERVAL, this, [this] {
        _timeLeft -= TIME_INTERVAL;
        UpdateTimer();
    });
    // Shows the full time at once, before the first tick has taken anything off.
    UpdateTimer();
    return _closeResult;
}

void InterstitialShowAdWindow::UpdateTimer() {
    if (IsClosing()) return;
    // The cast drops the fraction: as the time falls from 3 in steps of 0.5, the text reads 3, 2,
    // 2, 1, 1, 0, and at zero the advert starts.
    if (_timeLeft > 0)
        return _timerText->Set(Game::Localize("video_after", {std::to_string(static_cast<int>(_timeLeft))}));
    // The ticks must end here, or the next one would call `ShowAd` again.
    _timerSubscribe.End();
    ShowAd();
}

Promise<> InterstitialShowAdWindow::ShowAd() {
    if (!Game::AdvertisingController->IsAdvertAvailable(_adType)) co_return CloseManual();
    // From here on `Decline` does nothing, so a late click cannot close the window under a running
    // advert.
    _advertStarted = true;
    try {
        const AdOptions options = co_await Game::AdvertisingController->ShowAdPoint(_adType);
        LogMessage("Rewarded Interstitial complete watching");
        // The window can be destroyed while the advert plays. `OnDestroyed` has then already
        // resolved the result with null.
        if (!Exists()) co_return;
        co_await RewardedAdvert::Report(options);
        // Must come before `CloseManual`: `OnClose` resolves with null, and the first value stays.
        _closeResult.ResolveOnce(std::make_shared<AdOptions>(options));
    } catch (...) {
        LogMessage("Rewarded Interstitial failed watching");
    }
    if (Exists()) CloseManual();
}

void InterstitialShowAdWindow::Decline() {
    if (_advertStarted) return;
    LogMessage("Rewarded Interstitial canceled");
    // The refusal goes to the advert point only if there was an advert to refuse.
    if (Game::AdvertisingController->IsAdvertAvailable(_adType))
        Game::User->Ads->GetUserAdPoint(_adType)->DislinePoint();
    CloseManual();
}

void InterstitialShowAdWindow::OnDestroyed() {
    AbstractWindow::OnDestroyed();
    // Covers a window destroyed without being closed, so that whoever awaits the result is not
    // left hanging.
    _closeResult.ResolveOnce(nullptr);
}
