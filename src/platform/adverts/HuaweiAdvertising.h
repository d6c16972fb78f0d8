#pragma once

#include "platform/adverts/NetworkAdvertising.h"

struct AdvertNews;

/// The partner of builds for Huawei's store. Its network says nothing when a rewarded advert has loaded, so
/// it is asked once a second.
class HuaweiAdvertising : public NetworkAdvertising {
public:
    std::string Name() const override { return "huawei"; }
    /// A unit that is another than before loads its kind again.
    void UpdateData(const ServerSettings& data) override;

private:
    void LoadRewardAd() override;
    void LoadInterstitialAd() override;
    void StartShowReward() override;
    void StartShowInterstitial() override;

    /// True when the settings bring a new unit.
    bool Take(const ServerSettings& data, const char* setting, std::string& unit);
    void PollReward();
    void OnNews(const AdvertNews& news);

    std::string _rewardUnit, _interstitialUnit;
    bool _wasRewardLoad = false;
};
