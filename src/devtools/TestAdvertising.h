#pragma once

#include "platform/adverts/AbstractMobileAdvertising.h"

/// A simulated advert network that needs no connection. Each advert is a plain dialog, and is ready three
/// seconds after its load began.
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
