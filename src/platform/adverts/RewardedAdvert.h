#pragma once

#include "config/items/ItemCount.h"
#include "platform/adverts/AdvertisingController.h"

#include <vector>

/// An advert that was watched and reported. The model has its rewards.
struct WatchedAdvert {
    AdOptions Options;                 ///< for an operation that the advert pays for
    std::vector<ItemCount> AddedCards; ///< drawn in place of the cards among the rewards
};

/// The road of every advert that gives something: it is shown, reported, and the answer applied. Presenting
/// what it gave is up to the caller, who goes on in the same frame as the model is credited:
///
///     co_await RewardedAdvert::Watch(UserAdType::AD_LIVES_REFILL, lives);
///     RewardScreens::…
///
/// Input is not locked while an advert runs, so one that never ends blocks nothing. An advert that wasn't
/// watched is never reported.
class RewardedAdvert {
public:
    /// A button for this point would show an advert at once.
    static bool IsOffered(AdPointId point);

    /// Rejected when there is none, when it is closed early, or when the report fails. The rewards belong to
    /// the player also if the network tells of them only after that; `payLate` then gives what is no item.
    static Promise<WatchedAdvert> Watch(AdPointId point, std::vector<ItemCount> rewards = {},
                                        AdvertisingController::OnWatched payLate = {});
    /// Like Watch, but stays pending where Watch is rejected because no reward has come. So this one also
    /// takes a reward that comes late.
    static Promise<WatchedAdvert> WatchOrWait(AdPointId point, std::vector<ItemCount> rewards = {});
    /// The second half alone, for an advert that was shown in another way.
    static Promise<WatchedAdvert> Report(AdOptions options, std::vector<ItemCount> rewards = {});
};
