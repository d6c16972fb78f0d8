#pragma once

#include "engine/core/Callback.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Promise.h"
#include "net/operations/AdOptions.h"
#include "platform/adverts/AbstractMobileAdvertising.h"

class UserAdPoint;
class UserPartnersPoint;
enum class UserAdType : std::int32_t;

/// Identifies an advert point: an occasion in the game at which an advert can be shown.
struct AdPointId {
    int id;
    AdPointId(int id)
        : id(id) {}
    AdPointId(UserAdType type)
        : id(static_cast<int>(type)) {}
};

/// Shows the adverts of the advertising partners, but gives no reward: see RewardedAdvert. The caller gets a
/// record of the watched advert.
class AdvertisingController : public Counted {
public:
    using OnWatched = Callback<void(const AdOptions&)>;

    ~AdvertisingController() override { DestroyPartners(); }

    // --- Partners ---

    OrderedMap<std::string, Keep<AbstractMobileAdvertising>> Partners;
    /// Gives a partner its settings from the server. The mediation partner is made first if it is missing.
    /// Other missing partners are ignored.
    void UpdatePartner(const std::string& name, const AbstractMobileAdvertising::ServerSettings& data);
    void DestroyPartners();
    bool IsAdShowing() const;
    /// True while a full-screen advert is being shown, or while the player waits for a closed advert's
    /// reward.
    bool IsAdUnderWay() const;
    /// True while an advert that can bring a reward is being shown, or while the player waits for its reward.
    bool IsRewardUnderWay() const;

    // --- Which adverts there are. An "available" advert may still be loading ---

    bool IsAdvertAvailable(AdPointId point) const;
    bool IsRewardAvailable(AdPointId point) const;
    bool IsRewardedInterstitialLoaded(AdPointId point) const;
    /// Returns the partner that would show the rewarded advert of this advert point. Null if there is none.
    static UserPartnersPoint* RewardPartnerOf(AdPointId point);
    /// True if the rewarded advert of this advert point is available, and has been loaded.
    bool IsBankPackAdvAvailable(AdPointId advertId) const;

    // --- Showing adverts. After a reward, the point offers none until the server describes it again ---

    /// Shows the advert of this advert point. Calls `onComplete` when the advert has brought its reward, or
    /// when an interstitial has closed, and otherwise `onFail`. If a rewarded advert brings its reward after
    /// `onFail`, `onComplete` is still called.
    void ShowAdPoint(AdPointId point, OnWatched onComplete, Callback<> onFail);
    /// Shows the advert of this advert point. Rejected if it can't be shown, or if a rewarded advert is
    /// closed without its reward. If that reward comes later, `onLate` is called.
    Promise<AdOptions> ShowAdPoint(AdPointId point, OnWatched onLate = {});
    /// Shows the rewarded advert of this advert point. False if there is none: the player is told so, and no
    /// handler is called.
    bool ShowAdvertising(AdPointId point, OnWatched onComplete, Callback<> onClosed = {});
    bool ShowAdvertising(UserPartnersPoint* availablePartner, OnWatched onComplete, Callback<> onClosed = {});
    /// Shows the rewarded advert of this advert point. Without a reward the promise stays pending, so the
    /// caller must let the player go on in another way.
    Promise<AdOptions> ShowAdPromise(AdPointId point);
    /// Shows a partner's rewarded advert. Rejected if it can't be shown, or if it is closed without its
    /// reward. If that reward comes later, `onLate` is called.
    Promise<AdOptions> ShowAdPromise(UserPartnersPoint* availablePartner, OnWatched onLate = {});

    /// The time stamp at which the game last asked the web page around it to show an advert.
    std::int64_t StartAdvTime = 0;
    void SetViewTime();

    /// Tell the player that there is no advert: DropText() by a short floating text, OnEmptyVideo() by a
    /// window.
    static void DropText();
    static void OnEmptyVideo();

private:
    AbstractMobileAdvertising::Completion Completion(UserPartnersPoint* entry, OnWatched onComplete);
};
