#pragma once

#include "core/UpCall.h"
#include "engine/core/Callback.h"
#include "engine/core/Observable.h"
#include "engine/core/OrderedMap.h"
#include "profile/adverts/UserAdPoint.h"

#include <deque>

struct ServerUser;
struct UserServerAdvert;

/// The points of the game at which this player may see adverts, as the server has set them. Also shows the
/// adverts that the server itself asks for.
class UserAds : public Counted {
public:
    OrderedMap<int, Keep<UserAdPoint>> All;
    OrderedMap<std::string, OrderedMap<std::string, std::string>> PartnersSettings;
    /// True if the player has bought the end of adverts since the game was loaded. The server may offer a
    /// banner until it hears of the purchase.
    Observable<bool> IsBannerBoughtAway;

    /// Takes over the advert points in the record. `UpdateSettings` takes over the settings of the
    /// advertising networks.
    void Update(const ServerUser& record, bool byServer);
    void UpdateSettings(const ServerUser& record);

    /// The point with this number, or null.
    UserAdPoint* GetUserAdPoint(int point) const { return All.Get(point); }
    UserAdPoint* GetUserAdPoint(UserAdType point) const { return GetUserAdPoint(static_cast<int>(point)); }
    /// True if this point offers an advert, which must have been loaded if `checkLoaded` is true. Always true
    /// for `AD_UNIVERSAL_SERVER_POINT`.
    bool IsRewardAdAvailable(int point, bool checkLoaded) const;
    bool IsRewardedInterstitialAdAvailable(int point, bool checkLoaded) const;

    /// Shows the advert after a level, if one is due. Then calls `onAdvertEnd`, while the loading screen
    /// still covers everything.
    Promise<> OnLevelEnd(Callback<> onAdvertEnd = {});
    /// Covers everything with the loading screen until the promise that `step` returns has ended.
    static Promise<> BehindCurtain(Callback<Promise<>()> step);
    static inline ScreenCall<Promise<>(Callback<Promise<>()> step)> ShowInterstitialAfterLevel;
    static inline ScreenCall<void()> HideEventLocation;

    /// Shows an advert that the server asks for, if one is loaded. While the game loads, the advert is only
    /// put into the queue.
    void OnServerAd(const UserServerAdvert* advert);
    /// Shows the adverts in the queue one after the other, and skips those that can't be shown.
    Promise<> CheckInterstitial();

private:
    std::deque<int> _serverAdQueue; ///< for each advert still to be shown, the number of its `UserAdPoint`
};
