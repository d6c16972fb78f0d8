#pragma once

#include "platform/adverts/NetworkAdvertising.h"

struct AdvertNews;

/// An advertising partner that shows the adverts of Huawei's network. Once a second, this class asks whether
/// a rewarded advert has loaded.
class HuaweiAdvertising : public NetworkAdvertising {
public:
    std::string Name() const override { return "huawei"; }
    /// Takes over the server's ids of advert units.
    void UpdateData(const ServerSettings& data) override;

private:
    void LoadRewardAd() override;
    void LoadInterstitialAd() override;
    void StartShowReward() override;
    void StartShowInterstitial() override;

    /// Takes over the id of an advert unit from the settings. True if the id has changed.
    bool Take(const ServerSettings& data, const char* setting, std::string& unit);
    void PollReward();
    void OnNews(const AdvertNews& news);

    std::string _rewardUnit, _interstitialUnit;
    bool _wasRewardLoad = false;
};
