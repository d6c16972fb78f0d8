#pragma once

#include "engine/core/Callback.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Promise.h"
#include "net/operations/AdOptions.h"
#include "platform/adverts/AbstractMobileAdvertising.h"

class UserAdPoint;
class UserPartnersPoint;
enum class UserAdType : std::int32_t;

/// A place for adverts, by its name or by the number that a table or the server gives.
struct AdPointId {
    int id;
    AdPointId(int id)
        : id(id) {}
    AdPointId(UserAdType type)
        : id(static_cast<int>(type)) {}
};

/// The one way to show an advert. It keeps the partners that the server has named, and asks the first one
/// that a point allows. It grants nothing: a watched advert is a record for the operation that does, see
/// RewardedAdvert.
class AdvertisingController : public Counted {
public:
    using OnWatched = Callback<void(const AdOptions&)>;

    ~AdvertisingController() override { DestroyPartners(); }

    // --- Partners ---

    OrderedMap<std::string, Keep<AbstractMobileAdvertising>> Partners;
    /// Makes the partner when this build has one of that name.
    void UpdatePartner(const std::string& name, const AbstractMobileAdvertising::ServerSettings& data);
    void DestroyPartners();
    bool IsAdShowing() const;
    /// Showing, or closed with a reward that may still follow.
    bool IsAdUnderWay() const;

    // --- What can be had. An available advert may still be loading ---

    bool IsAdvertAvailable(AdPointId point) const;
    bool IsRewardAvailable(AdPointId point) const;
    bool IsRewardedInterstitialLoaded(AdPointId point) const;
    /// Who would show the point's rewarded advert; null for none.
    static UserPartnersPoint* RewardPartnerOf(AdPointId point);
    /// Available, and loaded.
    bool IsBankPackAdvAvailable(AdPointId advertId) const;

    // --- Shows. A point that was watched offers nothing until the server has told of it again ---

    /// Of any kind that fills the screen. Whatever happens, one of the handlers is called.
    void ShowAdPoint(AdPointId point, OnWatched onComplete, Callback<> onFail);
    /// The same, rejected where that one calls onFail. A reward that comes after that is told to `onLate`.
    Promise<AdOptions> ShowAdPoint(AdPointId point, OnWatched onLate = {});
    /// A rewarded advert. False when there is none: the player is told, and neither handler is called.
    bool ShowAdvertising(AdPointId point, OnWatched onComplete, Callback<> onClosed = {});
    bool ShowAdvertising(UserPartnersPoint* availablePartner, OnWatched onComplete, Callback<> onClosed = {});
    /// Stays pending without a reward: for callers who keep another way forward open.
    Promise<AdOptions> ShowAdPromise(AdPointId point);
    /// Rejected without a reward. One that comes all the same, when nobody waits any more, is told to
    /// `onLate`.
    Promise<AdOptions> ShowAdPromise(UserPartnersPoint* availablePartner, OnWatched onLate = {});

    /// When the last advert of a hosting page began.
    std::int64_t StartAdvTime = 0;
    void SetViewTime();

    /// Two ways to tell the player that there is no advert: in passing, and by a window.
    static void DropText();
    static void OnEmptyVideo();

private:
    AbstractMobileAdvertising::Completion Completion(UserPartnersPoint* entry, OnWatched onComplete);
};
