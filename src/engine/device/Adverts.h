#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <optional>
#include <string>

enum class AdvertKind : std::uint8_t { Rewarded, Interstitial, OfferWall, Banner };
enum class BannerSize : std::uint8_t { Standard, Smart, Adaptive };

/// What the advert network tells about one advert.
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
        CreditsFailed, ///< of an offer wall
        Impression,    ///< the advert has earned something
        Other,         ///< only for the log
    };
    AdvertKind kind;
    Type type;
    std::optional<AdvertInfo> info = {};
    std::string text = {}; ///< the reward's or the offer wall's credit; for failures their description
    int code = 0;          ///< of a failure
};

/// The advert network. Adverts load by themselves or on request, are shown, and tell what happened as news,
/// on the main thread. The close may come before the reward, in the same frame or up to some two seconds
/// earlier, or neither may come. This class itself is the network that isn't there: nothing is ever ready.
class Adverts : public Counted {
public:
    /// What the network is to know about the game's audience; before Start.
    virtual void SetMetaData(const std::string& key, const std::string& value) {}
    /// Once for every kind, with the key that the server gives for it.
    virtual void Start(const std::string& key, AdvertKind kind) {}
    /// Started is raised once in a run: whoever comes later asks here.
    virtual bool IsStarted() const { return false; }
    virtual bool IsReady(AdvertKind kind) const { return false; }
    virtual void LoadInterstitial() {}
    virtual void Show(AdvertKind kind) {}
    /// What the person has earned on the offer wall; answered by a reward of that kind.
    virtual void AskCredits() {}

    virtual void LoadBanner(BannerSize size, bool atTop) {}
    virtual void HideBanner() {}
    virtual void DestroyBanner() {}
    virtual void ApplicationPaused(bool paused) {}

    Event<> Started;
    Event<const AdvertNews&> News;
};
