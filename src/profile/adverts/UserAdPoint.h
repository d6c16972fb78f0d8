#pragma once

#include "profile/UserAdType.h"
#include "profile/adverts/UserPartnersPoint.h"

#include <vector>

struct ServerAd;

/// One place for adverts: of which kind they are, who may serve them, and from when. Having been watched, it
/// offers nothing until the server has told of it again; having been declined, for a while.
class UserAdPoint : public Counted {
public:
    UserAdPoint(int id, std::string advertType)
        : Id(id)
        , AdvertType(std::move(advertType)) {}
    void Update(const ServerAd& record);

    const int Id;
    const std::string AdvertType;
    std::int64_t TimeWhenAvailable = 0;
    std::vector<Keep<UserPartnersPoint>> Partners; ///< the preferred one first
    bool IsDirty = false;
    bool IsDislined = false;

    void SetDirty() { IsDirty = true; }
    void DislinePoint();

    bool IsReward() const;
    bool IsRewardedInterstitial() const;
    bool IsInterstitial() const;
    bool IsOfferwall() const;
    bool IsBanner() const;

    std::int64_t GetTimeLeftToAvailable() const;
    bool IsAvailableByTime() const { return GetTimeLeftToAvailable() < 1; }

    // --- Who would serve it; null for a point of another kind. "Available" ones may still be loading ---

    UserPartnersPoint* GetAvailableRewardPartner() const;
    UserPartnersPoint* GetLoadedRewardPartner() const;
    UserPartnersPoint* GetAvailableRewardedInterstitialPartner() const;
    UserPartnersPoint* GetLoadedRewardedInterstitialPartner() const;
    UserPartnersPoint* GetAvailableInterstitialPartner() const;
    UserPartnersPoint* GetAvailableOfferwallPartner() const;
    UserPartnersPoint* GetAvailableBannerPartner() const;
    /// Whichever kind the point is of, of those that fill the screen.
    UserPartnersPoint* GetAvailablePartner() const;

    // --- Whether it is offered now ---

    bool IsAvailableReward() const { return IsOpen() && GetAvailableRewardPartner(); }
    bool IsLoadedReward() const { return IsOpen() && GetLoadedRewardPartner(); }
    bool IsAvailableRewardedInterstitial() const {
        return IsOpen() && GetAvailableRewardedInterstitialPartner();
    }
    bool IsLoadedRewardedInterstitial() const { return IsOpen() && GetLoadedRewardedInterstitialPartner(); }
    bool IsAvailableInterstitial() const { return IsAvailableByTime() && GetAvailableInterstitialPartner(); }
    bool IsAvailableBanner() const { return IsAvailableByTime() && !IsDirty && GetAvailableBannerPartner(); }

private:
    void After(std::int64_t seconds, void (UserAdPoint::*step)());
    void TellOfChange();
    void OfferAgain();
    bool IsOpen() const { return IsAvailableByTime() && !IsDirty && !IsDislined; }
    UserPartnersPoint* FirstPartner(bool isOfKind, bool (UserPartnersPoint::*state)() const) const;
};
