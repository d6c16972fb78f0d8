#pragma once

#include "profile/UserAdType.h"
#include "profile/adverts/UserPartnersPoint.h"

#include <vector>

struct ServerAd;

/// A point of the game at which adverts can be offered. After the player has declined an advert for a reward,
/// the point offers none for a while.
class UserAdPoint : public Counted {
public:
    UserAdPoint(int id, std::string advertType)
        : Id(id)
        , AdvertType(std::move(advertType)) {}
    void Update(const ServerAd& record);

    const int Id;
    const std::string AdvertType;
    std::int64_t TimeWhenAvailable = 0;
    /// The advertising networks for this point, the preferred one first.
    std::vector<Keep<UserPartnersPoint>> Partners;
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

    // --- The network for an advert, or null. "Available" rewarded adverts and banners may still load ---

    UserPartnersPoint* GetAvailableRewardPartner() const;
    UserPartnersPoint* GetLoadedRewardPartner() const;
    UserPartnersPoint* GetAvailableRewardedInterstitialPartner() const;
    UserPartnersPoint* GetLoadedRewardedInterstitialPartner() const;
    UserPartnersPoint* GetAvailableInterstitialPartner() const;
    UserPartnersPoint* GetAvailableOfferwallPartner() const;
    UserPartnersPoint* GetAvailableBannerPartner() const;
    /// The network to ask for an advert of this point's kind. Null if there is none, and for banners and
    /// offerwalls.
    UserPartnersPoint* GetAvailablePartner() const;

    // --- True if the point offers an advert of this kind now ---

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
