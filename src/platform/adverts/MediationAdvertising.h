#pragma once

#include "platform/adverts/NetworkAdvertising.h"

enum class AdvertKind : std::uint8_t;
struct AdvertInfo;
struct AdvertNews;

/// The advertising partner that the game uses: a network that brings together the adverts of many others.
/// This class also reports what adverts earn.
class MediationAdvertising : public NetworkAdvertising {
public:
    static constexpr const char* NAME = "mediation";

    std::string Name() const override { return NAME; }
    /// Starts the network for rewarded adverts, interstitials and banners, each with the first key that the
    /// server sends for that kind.
    void UpdateData(const ServerSettings& data) override;

    void BannerShow() override;
    void BannerDestroy() override;

private:
    void LoadRewardAd() override;
    void LoadInterstitialAd() override;
    void LoadOfferwallAd() override;
    void StartShowReward() override;
    void StartShowInterstitial() override;
    void StartShowOfferwall() override;

    void Listen();
    /// Starts the network for one kind of advert. False if the server has sent no key, or if the kind was
    /// started before.
    bool Start(AdvertKind kind, const ServerSettings& data, const char* setting, std::string& key);
    void OnStarted();
    void OnNews(const AdvertNews& news);
    void OnRewardNews(const AdvertNews& news, const Json& params);
    void OnInterstitialNews(const AdvertNews& news, const Json& params);
    void OnOfferwallNews(const AdvertNews& news);
    void OnBannerNews(const AdvertNews& news, const Json& params);
    static void ReportIncome(const AdvertInfo& impression);

    std::string _rewardKey, _interstitialKey;
    bool _wasBannerShowed = false;
};
