#pragma once

#include "platform/adverts/AbstractMobileAdvertising.h"

/// Shows the adverts of the web page in which the game runs. The page has only one kind of advert: when one
/// is ready, rewarded adverts, interstitials and rewarded interstitials all count as loaded.
class SocialAdvertising : public AbstractMobileAdvertising {
public:
    static constexpr const char* SOCIAL = "social";

    std::string Name() const override { return SOCIAL; }
    void UpdateData(const ServerSettings& data) override;

private:
    void LoadRewardAd() override;
    void LoadInterstitialAd() override;
    void LoadRewardedInterstitialAd() override;
    void StartShowReward() override { ShowReward(); }
    void StartShowInterstitial() override { ShowPlainInterstitial(); }
    void StartShowRewardedInterstitial() override { ShowRewardedInterstitial(); }

    Promise<> VerifyAdvExistence();
    Promise<> ShowReward();
    Promise<> ShowPlainInterstitial();
    Promise<> ShowRewardedInterstitial();
    /// Hides the game while the page shows an advert. If no advert was watched, tells the player that there
    /// is none, and resolves to false.
    Promise<bool> ShowAdv();
};
