#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Maybe.h"

#include <optional>
#include <string>

struct ServerAdReward {
    MaybeList<ItemCount> Items;
    std::string TranslKey;
    MaybeList<std::string> TranslArgs;

    RECORD(ServerAdReward);
};

struct ServerAdPartner {
    int PointId = 0;
    std::string Name;
    bool Available = false;
    Maybe<ServerAdReward> Reward;

    RECORD(ServerAdPartner);
};

/// An advert point: an occasion at which the game may show an advert, and the partners that supply it.
struct ServerAd {
    static constexpr const char *REWARD = "reward", *REWARDED_INTERSTITIAL = "rewarded_interstitial",
                                *INTERSTITIAL = "interstitial", *OFFERWALL = "offerwall", *BANNER = "banner";

    std::optional<std::int64_t> Time;
    std::optional<int> Count;
    MaybeList<ServerAdPartner> Partners;
    std::string AdvertType;

    RECORD(ServerAd);
};

struct ServerUserAdvertSavedData {
    std::optional<int> BuyMovesWatched;

    RECORD(ServerUserAdvertSavedData);
};

/// An advert that the server asks the game to show.
struct UserServerAdvert {
    int Id = 0; ///< the number of the advert point: see ServerAd
    int OfferId = 0;

    RECORD(UserServerAdvert);
};
