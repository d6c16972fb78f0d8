/*
 * Connects the Huawei advert network to the common partner logic of the base class. New unit ids
 * from the server trigger loading, and the first accepted id also starts the news handler and the
 * timer. Rewarded adverts are found by polling, while interstitials and banners report through
 * OnNews(), which translates each piece of news into a call of the base class.
 */
#include "platform/adverts/HuaweiAdvertising.h"

#include "engine/device/Adverts.h"
#include "engine/time/Streams.h"

namespace {
using News = AdvertNews::Type;
} // namespace

void HuaweiAdvertising::UpdateData(const ServerSettings& data) {
    if (Take(data, "ga_rwrd", _rewardUnit)) LoadRewardAd();
    if (Take(data, "ga_int", _interstitialUnit)) LoadInterstitialAd();
    Take(data, "ga_bn", BannerUnitId);
}

bool HuaweiAdvertising::Take(const ServerSettings& data, const char* setting, std::string& unit) {
    const std::string given = data.Get(setting);
    if (given.empty() || given == unit) return false;
    // One-time setup, shared by the three settings. It runs before the caller requests a load, so
    // the handler is in place when news about that load arrives.
    if (!std::exchange(Inited, true)) {
        Debug("Init");
        Network().News.Add(this, &HuaweiAdvertising::OnNews);
        Streams::Interval(1, this, [this] { PollReward(); });
    }
    unit = given;
    Debug(std::string(" ") + setting + " = " + unit);
    return true;
}

void HuaweiAdvertising::LoadRewardAd() {
    if (_rewardUnit.empty()) return;
    AbstractMobileAdvertising::LoadRewardAd();
    // Forgets the previous state, so that an advert that is already waiting counts as a new load.
    // PollReward() then reports it and sets the flag again, and no request is started.
    _wasRewardLoad = false;
    PollReward();
    if (!_wasRewardLoad) Network().Start(_rewardUnit, AdvertKind::Rewarded);
}

void HuaweiAdvertising::PollReward() {
    const bool loaded = Network().IsReady(AdvertKind::Rewarded);
    // Reports only the change from not loaded to loaded. For the polls false, true, true, false,
    // true, OnRewardLoaded() runs at the second and the fifth.
    if (std::exchange(_wasRewardLoad, loaded) != loaded && loaded) OnRewardLoaded();
}

void HuaweiAdvertising::LoadInterstitialAd() {
    if (_interstitialUnit.empty()) return;
    AbstractMobileAdvertising::LoadInterstitialAd();
    IsInterstitialLoadedReactive = Network().IsReady(AdvertKind::Interstitial);
    Network().LoadInterstitial();
}

void HuaweiAdvertising::StartShowReward() {
    Network().Show(AdvertKind::Rewarded);
}

void HuaweiAdvertising::StartShowInterstitial() {
    Network().Show(AdvertKind::Interstitial);
}

void HuaweiAdvertising::OnNews(const AdvertNews& news) {
    const std::string error = "errCode: " + std::to_string(news.code);
    const auto is = [&](AdvertKind kind, News type) { return news.kind == kind && news.type == type; };

    if (is(AdvertKind::Rewarded, News::Opened)) OnRewardOpened();
    if (is(AdvertKind::Rewarded, News::Rewarded)) OnRewarded(news.text);
    if (is(AdvertKind::Rewarded, News::Closed)) OnRewardClosed();
    if (is(AdvertKind::Rewarded, News::ShowFailed)) {
        // No advert is on the screen after a failed show, so the flag is cleared by hand before
        // the failure is passed on.
        IsAdShowing = false;
        OnRewardLoadFailed(error, false);
    }

    if (is(AdvertKind::Interstitial, News::Available)) OnInterstitialLoaded();
    if (is(AdvertKind::Interstitial, News::LoadFailed)) OnInterstitialLoadFailed(error);
    if (is(AdvertKind::Interstitial, News::ShowFailed)) OnInterstitialFailedToShow(error);
    if (is(AdvertKind::Interstitial, News::Opened)) OnInterstitialOpened();
    if (is(AdvertKind::Interstitial, News::Closed)) OnInterstitialClosed();
    if (is(AdvertKind::Interstitial, News::Clicked)) Debug("Interstitial Ad Clicked");
    if (is(AdvertKind::Interstitial, News::Impression)) Debug("Interstitial Ad Impression");

    if (is(AdvertKind::Banner, News::Available)) OnBannerLoaded();
    if (is(AdvertKind::Banner, News::LoadFailed)) OnBannerLoadFailed("Error");
    if (is(AdvertKind::Banner, News::Opened)) OnBannerOpened();
    if (is(AdvertKind::Banner, News::Closed)) OnBannerClosed();
}
