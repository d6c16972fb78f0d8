#pragma once

#include "config/items/ItemCount.h"
#include "platform/adverts/AdvertisingController.h"

#include <vector>

/// An advert that the player has watched. The device has credited its rewards, and has noted it for the
/// server.
struct WatchedAdvert {
    AdOptions Options;                 ///< goes with an operation that the advert pays for
    std::vector<ItemCount> AddedCards; ///< cards that were drawn in place of those among the rewards
};

/// Shows an advert that brings a reward, reports it, and credits the reward. The caller then shows the reward
/// to the player, and goes on in the same frame in which it is credited:
///
///     co_await RewardedAdvert::Watch(UserAdType::AD_LIVES_REFILL, lives);
///     RewardScreens::…
///
/// This class doesn't lock the input during an advert, so an advert that never ends doesn't block the game.
/// An advert that wasn't watched is never reported.
class RewardedAdvert {
public:
    /// True if a button for this advert point would show an advert at once.
    static bool IsOffered(AdPointId point);

    /// Shows an advert, and credits its rewards. Rejected if there is no advert, if it is closed early, or if
    /// it can't be reported. If the network reports the reward only after that, the rewards are still
    /// credited, and `payLate` gives the player what isn't an item.
    static Promise<WatchedAdvert> Watch(AdPointId point, std::vector<ItemCount> rewards = {},
                                        AdvertisingController::OnWatched payLate = {});
    /// Shows an advert, and credits its rewards, as Watch() does. But if no reward comes, the promise stays
    /// pending, and a late reward still resolves it.
    static Promise<WatchedAdvert> WatchOrWait(AdPointId point, std::vector<ItemCount> rewards = {});
    /// Reports an advert that was shown in another way, and credits its rewards.
    static Promise<WatchedAdvert> Report(AdOptions options, std::vector<ItemCount> rewards = {});
};
