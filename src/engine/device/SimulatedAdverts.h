#pragma once

#include "engine/device/Adverts.h"

#include "engine/core/Promise.h"

/// A simulated advert network. `Simulation` decides how its requests "advert start", "advert load", "advert"
/// and "credits" end.
class SimulatedAdverts : public Adverts {
public:
    float seconds = 5; ///< how long a person has to watch
    /// The seconds from an advert's close to its reward. Nothing if the reward comes before the close.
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
