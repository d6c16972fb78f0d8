#pragma once

#include "platform/adverts/AbstractMobileAdvertising.h"

/// An advert partner without any network: its adverts are plain dialogs, ready three seconds after each load.
class TestAdvertising : public AbstractMobileAdvertising {
public:
    std::string Name() const override { return "test_ad"; }
    void UpdateData(const ServerSettings& data) override;

private:
    void LoadRewardAd() override;
    void LoadInterstitialAd() override;
    void StartShowReward() override;
    void StartShowInterstitial() override;
};
