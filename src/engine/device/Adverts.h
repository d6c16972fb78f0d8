#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <optional>
#include <string>

enum class AdvertKind : std::uint8_t { Rewarded, Interstitial, OfferWall, Banner };
enum class BannerSize : std::uint8_t { Standard, Smart, Adaptive };

/// What the advert network says about one advert.
struct AdvertInfo {
    std::string auctionId, adUnit, country, ab, segmentName, placement, adNetwork, instanceName, instanceId;
    std::optional<double> revenue, lifetimeRevenue;
    std::string precision, encryptedCpm;
    std::optional<int> conversionValue;
};

struct AdvertNews {
    enum class Type : std::uint8_t {
        Available,
        Unavailable,
        LoadFailed,
        Opened,
        ShowFailed,
        Rewarded,
        Clicked,
        Closed,
        CreditsFailed, ///< the credits of the offer wall couldn't be fetched
        Impression,    ///< the advert was shown; `info` may tell what it has earned
        Other,         ///< any other news, for the log
    };
    AdvertKind kind;
    Type type;
    std::optional<AdvertInfo> info = {};
    std::string text = {}; ///< the amount of a reward, the description of a failure, or a text for the log
    int code = 0;          ///< the number of a failure
};

/// The advert network. It reports what happens to its adverts by the event `News`, on the main thread. An
/// advert's `Rewarded` may come before or after its `Closed`. This base class stands for a device without
/// adverts.
class Adverts : public Counted {
public:
    /// Tells the network something about the game or its players. Called before `Start`.
    virtual void SetMetaData(const std::string& key, const std::string& value) {}
    /// Starts the network for one kind of advert, with the key that the game's server has sent for it.
    virtual void Start(const std::string& key, AdvertKind kind) {}
    /// True from the event `Started` on, which is raised only once.
    virtual bool IsStarted() const { return false; }
    virtual bool IsReady(AdvertKind kind) const { return false; }
    virtual void LoadInterstitial() {}
    virtual void Show(AdvertKind kind) {}
    /// Asks what the player has earned on the offer wall. `News` brings the answer: `Rewarded` or
    /// `CreditsFailed`.
    virtual void AskCredits() {}

    virtual void LoadBanner(BannerSize size, bool atTop) {}
    virtual void HideBanner() {}
    virtual void DestroyBanner() {}
    virtual void ApplicationPaused(bool paused) {}

    Event<> Started;
    Event<const AdvertNews&> News;
};
