#pragma once

#include "platform/adverts/AbstractMobileAdvertising.h"

/// Adverts of the web page that hosts the game. The page has only one kind: a single "yes" makes all three of
/// the game's kinds ready.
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
    /// Hands the screen to the page. False, and the player is told, when nothing was watched.
    Promise<bool> ShowAdv();
};
