#pragma once

#include "core/UpCall.h"
#include "engine/core/Callback.h"
#include "engine/core/OrderedMap.h"
#include "profile/adverts/UserAdPoint.h"

#include <deque>

struct ServerUser;
struct UserServerAdvert;

/// The places in the game that may show this player an advert, as the server has set them, and the adverts
/// that the server asks for by itself.
class UserAds : public Counted {
public:
    OrderedMap<int, Keep<UserAdPoint>> All;
    OrderedMap<std::string, OrderedMap<std::string, std::string>> PartnersSettings;

    /// Both take their own piece of the record, if it is there.
    void Update(const ServerUser& record, bool byServer);
    void UpdateSettings(const ServerUser& record);

    /// Null if the player has none.
    UserAdPoint* GetUserAdPoint(int point) const { return All.Get(point); }
    UserAdPoint* GetUserAdPoint(UserAdType point) const { return GetUserAdPoint(static_cast<int>(point)); }
    /// With `checkLoaded` an advert must be at hand.
    bool IsRewardAdAvailable(int point, bool checkLoaded) const;
    bool IsRewardedInterstitialAdAvailable(int point, bool checkLoaded) const;

    /// The advert after a level, if one is due. `onAdvertEnd` is called while the screen is covered.
    Promise<> OnLevelEnd(Callback<> onAdvertEnd = {});
    /// The loading screen covers everything, takes the step, and goes when that has ended.
    static Promise<> BehindCurtain(Callback<Promise<>()> step);
    static inline ScreenCall<Promise<>(Callback<Promise<>()> step)> ShowInterstitialAfterLevel;
    static inline ScreenCall<void()> HideEventLocation;

    /// Shown whatever the point's own timers say. One that comes during loading waits for the next one.
    void OnServerAd(const UserServerAdvert* advert);
    /// Shows all that wait.
    Promise<> CheckInterstitial();

private:
    std::deque<int> _serverAdQueue; ///< their points
};
