#pragma once

#include "config/items/ItemCount.h"
#include "platform/adverts/AdvertisingController.h"

#include <vector>

/// An advert that the player has watched, and whose rewards were credited.
struct WatchedAdvert {
    AdOptions Options;                 ///< sent with an operation that the advert pays for
    std::vector<ItemCount> AddedCards; ///< the player got these cards instead of the ones in the rewards
};

/// Shows an advert, reports it, and credits its rewards. The caller then shows the rewards to the player:
///
///     co_await RewardedAdvert::Watch(UserAdType::AD_LIVES_REFILL, lives);
///     RewardScreens::…
class RewardedAdvert {
public:
    /// True if this advert point can offer a rewarded advert that is loaded.
    static bool IsOffered(AdPointId point);
    /// True while an advert with a reward is being shown, or the player waits for its reward. What the advert
    /// brings must not be sold meanwhile: the player would pay for what comes anyway.
    static bool IsUnderWay();

    /// Shows an advert, and credits `rewards`. Rejected if the network doesn't confirm that the player has
    /// watched the advert. If it confirms that later, `rewards` are credited all the same, and `payLate` is
    /// called.
    static Promise<WatchedAdvert> Watch(AdPointId point, std::vector<ItemCount> rewards = {},
                                        AdvertisingController::OnWatched payLate = {});
    /// Shows an advert, and credits `rewards`. The promise stays pending until the network confirms that the
    /// player has watched the advert.
    static Promise<WatchedAdvert> WatchOrWait(AdPointId point, std::vector<ItemCount> rewards = {});
    /// Reports an advert to the server, and credits `rewards`.
    static Promise<WatchedAdvert> Report(AdOptions options, std::vector<ItemCount> rewards = {});
};
