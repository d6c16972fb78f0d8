#pragma once

#include "engine/device/Adverts.h"

#include "engine/core/Promise.h"

/// An advert network whose adverts play only their seconds.
/// Asks: "advert start", "advert load" (interstitials and banners), "advert", "credits".
class SimulatedAdverts : public Adverts {
public:
    float seconds = 5; ///< for a person who watches; without one an advert is over at once
    /// Real networks differ in this: the reward comes before the close, or so many seconds after it.
    std::optional<float> rewardAfterClose;
    std::string credits = "10";

    void Start(const std::string& key, AdvertKind kind) override;
    bool IsStarted() const override { return _started; }
    bool IsReady(AdvertKind kind) const override { return _ready[static_cast<int>(kind)]; }
    void LoadInterstitial() override { Load(AdvertKind::Interstitial); }
    void Show(AdvertKind kind) override;
    void AskCredits() override;
    void LoadBanner(BannerSize size, bool atTop) override { Load(AdvertKind::Banner); }
    void HideBanner() override { _bannerShown = false; }
    void DestroyBanner() override;
    bool BannerShown() const { return _bannerShown; }

private:
    Promise<> Begin(AdvertKind kind);
    Promise<> Load(AdvertKind kind);
    Promise<> Play(AdvertKind kind);
    Promise<> CountCredits();
    void SetReady(AdvertKind kind, bool ready);
    void Tell(AdvertKind kind, AdvertNews::Type type, const std::string& text = "");

    bool _ready[4] = {};
    bool _started = false;
    bool _bannerShown = false;
};
